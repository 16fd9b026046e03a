import { expect, test } from 'vitest'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { readToolReport } from './toolReport'

const notify = (message: SessionNotification['message']): SessionNotification => ({
  type: 'Notification',
  request_id: 'call',
  message,
})
const print = (...output: string[]) =>
  notify({
    method: 'qem/live_output',
    params: {
      sequence: 0,
      chunks: output.map((text) => ({ stream: 'stdout', output: text })),
      truncated: false,
    },
  })
const log = (data: unknown) =>
  notify({ method: 'notifications/message', params: { level: 'info', data } })
const proceed = (progressToken: string, progress: number, message?: string) =>
  notify({ method: 'notifications/progress', params: { progressToken, progress, message } })

test('output that grows is read on, whole, and leaves what was there before untouched', () => {
  const line = `${'a word and another '.repeat(20)}\n`
  let told: SessionNotification[] = []
  let before = readToolReport(told).output
  for (let count = 1; count <= 500; count += 1) {
    told = [...told, print(line, `${count}`)]
    const { output } = readToolReport(told)
    expect(output.slice(0, before.length - 1)).toEqual(before.slice(0, -1))
    before = output
  }
  expect(before.join('')).toBe(told.map((_, index) => `${line}${index + 1}`).join(''))
  expect(Math.max(...before.map((page) => page.length))).toBeLessThan(10_000)
})

test('a line without an end is cut into pages too', () => {
  const { output } = readToolReport([print('x'.repeat(500_000)), print('y')])
  expect(output.join('')).toBe(`${'x'.repeat(500_000)}y`)
  expect(output.length).toBeGreaterThan(10)
})

test('another list than before is read anew', () => {
  const first = print('one')
  readToolReport([first, print('two'), print('three')])
  expect(readToolReport([first, print('four')]).output).toEqual(['onefour'])
  expect(readToolReport([first]).output).toEqual(['one'])
})

test('each counter shows the furthest that it got', () => {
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
])('%j is logged in words', (data, line) => {
  const { logs, subagentSessionId } = readToolReport([log(data)])
  expect(logs.flat()).toEqual([line])
  expect(subagentSessionId).toBe(line.startsWith('[subagent') ? '20250101_7' : undefined)
})
