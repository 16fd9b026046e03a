import { expect, test } from 'vitest'
import { getToolHeaderText } from './toolHeaderText'

const step = (tool: string) => ({ tool, description: `what ${tool} does` })

test.each<[name: string, input: Record<string, unknown>, text: string]>([
  ['developer__text_editor', { command: 'str_replace', path: 'a.ts' }, 'editing a.ts'],
  ['developer__text_editor', { command: 'insert', path: 'a.ts' }, 'insert a.ts'],
  ['developer__text_editor', { command: 'view' }, 'Text Editor'],
  ['shell', { command: 'echo {path} $&', path: 'x' }, 'running echo {path} $&'],
  ['search', { name: '', mimeType: 'text/csv' }, 'searching for text/csv files'],
  ['drive__read', { uri: 'gdrive:///abc' }, 'reading file abc'],
  ['remember_memory', { category: 'work', data: { milk: 2 } }, 'storing work: {"milk":2}'],
  ['delegate', { instructions: 'x'.repeat(80) }, `delegating: ${'x'.repeat(80)}`],
  ['delegate', { instructions: 'x'.repeat(81) }, `delegating: ${'x'.repeat(80)}…`],
  ['delegate', { instructions: `${'x'.repeat(79)}😀` }, `delegating: ${'x'.repeat(79)}…`],
  ['delegate', {}, 'delegating task'],
  ['execute_typescript', { tool_graph: [step('read')] }, 'what read does'],
  ['execute_typescript', { tool_graph: ['read', 'write'].map(step) }, 'read, write'],
  ['execute_typescript', { tool_graph: ['a', 'b', 'c'].map(step) }, '3 tools used'],
  ['execute_typescript', { tool_graph: 'broken' }, 'executing code'],
  ['jira__list_open_ISSUES', {}, 'List Open Issues'],
  ['constructor', { limit: 5 }, 'Constructor limit: 5'],
  ['my_tool', { a: 1, b: 2 }, 'My Tool a, b'],
])('%s %j', (name, input, text) => {
  expect(getToolHeaderText({ name, arguments: input })).toBe(text)
})
