import { expect, test } from 'vitest'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { readToolReport } from './toolReport'

const notify = (message: SessionNotification['message']): SessionNotification => ({
  type: 'Notification',
  request_id: 'call',
  message,
})
const log = (data: unknown) =>
  notify({ method: 'notifications/message', params: { level: 'info', data } })
const proceed = (progressToken: string, progress: number, message?: string) =>
  notify({ method: 'notifications/progress', params: { progressToken, progress, message } })

test('a list that does not continue the last one is read from the start', () => {
  const first = log('one')
  const readLogs = (...lines: SessionNotification[]) =>
    readToolReport([first, ...lines]).logs.flat()
  readLogs(log('two'), log('three'))
  expect(readLogs(log('four'))).toEqual(['one', 'four'])
  expect(readLogs()).toEqual(['one'])
})

test('each counter keeps its highest progress', () => {
  const { progress, furthest } = readToolReport([
    proceed('files', 5, 'five'),
    proceed('bytes', 9, 'nine'),
    proceed('files', 3, 'three'),
    proceed('bytes', 9, 'nine again'),
  ])
  expect([...progress.values()]).toMatchObject([{ message: 'five' }, { message: 'nine' }])
  expect(furthest).toMatchObject({ message: 'nine again' })
})

const subagentCalls = (name: string, tool_graph?: object[]) => ({
  type: 'subagent_tool_request',
  subagent_id: '20250101_7',
  tool_call: { name, arguments: { tool_graph } },
})

test.each<[unknown, string]>([
  ['Opening', 'Opening'],
  [{ stream: 'stderr', output: 'oh' }, '[stderr] oh'],
  [{ other: [1] }, '{"other":[1]}'],
  [subagentCalls('developer__shell'), '[subagent:7] shell | developer'],
  [subagentCalls('shell'), '[subagent:7] shell'],
  [
    subagentCalls('code__execute_typescript', [
      { tool: 'read', description: 'the list' },
      { tool: 'write', description: 'the sum', depends_on: [0] },
    ]),
    '[subagent:7] 2 tool calls | execute_typescript\n  1. read: the list\n  2. write: the sum (uses 1)',
  ],
])('%j is logged as readable text', (data, line) => {
  const { logs, subagentSessionId } = readToolReport([log(data)])
  expect(logs.flat()).toEqual([line])
  expect(subagentSessionId).toBe(line.startsWith('[subagent') ? '20250101_7' : undefined)
})
