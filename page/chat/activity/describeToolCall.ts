import type { IntlShape } from 'react-intl'
import type { ToolRequest } from '../../core/chat/chatMessage'
import { shorten } from '../../core/shorten'
import { loadingQemMessages as texts } from '../status/messages'
import { getShortToolName } from '../tools/toolNames'
import { summarizeShellCommand } from './summarizeShellCommand'

type Input = ToolRequest['toolCall']['value']['arguments']

const longestTarget = 160

function toTarget(value: unknown): string {
  const text = typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  return shorten(text.replace(/\s+/g, ' ').trim(), longestTarget)
}

/** Returns the first of the named arguments that isn't empty. */
const findTarget = (input: Input, names: readonly string[]) =>
  names.map((name) => toTarget(input[name])).find(Boolean)

const editorTexts = new Map([
  ['view', texts.actionReading],
  ['read', texts.actionReading],
  ['write', texts.actionWriting],
  ['create', texts.actionWriting],
])

/** Descriptions by short tool name. `targets` are the arguments that may name the tool's object. */
const actions = [
  {
    tools: ['search', 'grep', 'glob'],
    targets: ['name', 'pattern', 'query', 'mimeType', 'path'],
    text: texts.actionSearching,
  },
  {
    tools: ['read', 'read_file', 'load'],
    targets: ['uri', 'url', 'path', 'file_path', 'source'],
    text: texts.actionReading,
  },
  { tools: ['create_file'], targets: ['name', 'path'], text: texts.actionWriting },
  { tools: ['update_file'], targets: ['fileId', 'name', 'path'], text: texts.actionEditing },
  { tools: ['delegate'], targets: ['source', 'instructions'], text: texts.actionDelegating },
]

function findAction(toolName: string, { command }: Input) {
  if (toolName !== 'text_editor') return actions.find(({ tools }) => tools.includes(toolName))
  const text = editorTexts.get(String(command)) ?? texts.actionEditing
  return { targets: ['path', 'file', 'file_path'], text }
}

/**
 * Describes a running call for the status line, for instance "reading README.md". The title of its
 * card in the conversation comes from `getToolHeaderText`.
 */
export function describeToolCall(
  { formatMessage }: IntlShape,
  { name, arguments: input }: ToolRequest['toolCall']['value'],
): string {
  const toolName = getShortToolName(name)
  if (toolName === 'execute_typescript') return formatMessage(texts.actionExecutingCode)
  if (toolName === 'todo_write') return formatMessage(texts.actionUpdatingPlan)
  if (['shell', 'bash', 'terminal'].includes(toolName)) {
    const command = input.command || input.cmd
    if (typeof command === 'string') {
      const target = toTarget(summarizeShellCommand(command))
      return target
        ? formatMessage(texts.actionRunning, { target })
        : formatMessage(texts.actionRunningCommand)
    }
  }
  const action = findAction(toolName, input)
  const target = action && findTarget(input, action.targets)
  return target
    ? formatMessage(action.text, { target })
    : formatMessage(texts.actionCallingTool, { tool: toolName || 'tool' })
}
