import type { ToolRequest } from '../../../core/chat/chatMessage'
import { cut } from '../../../core/shorten'
import { readToolGraph } from '../toolGraph'
import { getShortToolName, getToolTitle } from '../toolNames'

type ToolCall = ToolRequest['toolCall']['value']
type Input = ToolCall['arguments']

/** Summaries by short tool name. The first one whose placeholders can all be filled is used. */
const templates = new Map<string, readonly string[]>([
  ['text_editor', ['{command} {path}']],
  ['shell', ['running {command}']],
  ['search', ['searching for "{name}"', 'searching for {mimeType} files']],
  ['read', ['reading file {uri}', 'reading {url}']],
  ['create_file', ['creating {name}']],
  ['update_file', ['updating file {fileId}']],
  ['sheets_tool', ['{operation} in sheet {spreadsheetId}']],
  ['docs_tool', ['{operation} in document {documentId}']],
  ['remember_memory', ['storing {category}: {data}']],
  ['retrieve_memories', ['retrieving {category} memories']],
  ['screen_capture', ['capturing window "{window_title}"', 'capturing screen']],
  ['delegate', ['delegating: {instructions}', 'delegating to {source}', 'delegating task']],
  ['load', ['loading {source}', 'loading source']],
  ['final_output', ['final output']],
  ['computer_control', ['poking around...']],
])

const editorVerbs = new Map([
  ['write', 'writing'],
  ['view', 'reading'],
  ['str_replace', 'editing'],
])

const instructionsLength = 80

const toText = (value: unknown): string =>
  typeof value === 'string' ? value : (JSON.stringify(value) ?? '')

function nameEditorCommand({ command, ...rest }: Input): Input {
  const text = toText(command)
  return { ...rest, command: editorVerbs.get(text) ?? text }
}

function cutInstructions({ instructions, ...rest }: Input): Input {
  const text = toText(instructions)
  const isLong = text.length > instructionsLength
  return { ...rest, instructions: isLong ? `${cut(text, instructionsLength)}…` : text }
}

/** Functions that make a tool's arguments more readable, by its short name. */
const polish = new Map<string, (input: Input) => Input>([
  ['text_editor', nameEditorCommand],
  ['read', ({ uri, ...rest }) => ({ ...rest, uri: toText(uri).replace('gdrive:///', '') })],
  ['delegate', cutInstructions],
])

function fillIn(template: string, input: Input): string | undefined {
  let isComplete = true
  const text = template.replace(/\{(\w+)\}/g, (_, name: string) => {
    const value = toText(input[name] ?? '')
    isComplete &&= value !== ''
    return value
  })
  return isComplete ? text : undefined
}

function describeCode(input: Input): string {
  const graph = readToolGraph(input.tool_graph) ?? []
  const [first] = graph
  if (!first) return 'executing code'
  if (graph.length === 1) return first.description
  return graph.length === 2
    ? graph.map(({ tool }) => tool).join(', ')
    : `${graph.length} tools used`
}

function describeInput(input: Input): string {
  const names = Object.keys(input)
  const [first = ''] = names
  return names.length === 1 ? `${first}: ${toText(input[first])}` : names.join(', ')
}

/** The title of a tool call's card: a summary in a few words, or the tool's name. */
export function getToolHeaderText({ name, arguments: input }: ToolCall): string {
  const shortName = getShortToolName(name)
  const title = getToolTitle(name)
  if (shortName === 'execute_typescript') return describeCode(input) || title
  const known = templates.get(shortName)
  if (!known) return `${title} ${describeInput(input)}`.trimEnd()
  const polished = polish.get(shortName)?.(input) ?? input
  for (const template of known) {
    const text = fillIn(template, polished)
    if (text) return text
  }
  return title
}
