import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { beforeEach, expect, test, vi } from 'vitest'
import { titleCaseWords } from '../../../bridge/titleCaseWords'
import { createTestBackend, stubBridge } from '../testBackend'
import { exportMcpApp } from './apps'
import { readMcpResource } from './resources'
import { callExtensionTool, listSessionTools } from './tools'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
beforeEach(() => void stubBridge())

test("lists only the extension's own tools and calls them by their full names", async () => {
  const names = ['dev__shell', 'dev__find', 'developer__shell', 'dev_tools__x']
  backend.answers['_qem/unstable/tools/list'] = () => ({ tools: names.map((name) => ({ name })) })
  const list = async (extension?: string) =>
    (await listSessionTools('s', extension)).map(({ name }) => name)
  expect(await list('dev')).toEqual(['dev__shell', 'dev__find'])
  expect(await list()).toEqual(names)

  expect(await callExtensionTool('s', 'dev', 'shell')).toMatchObject({
    content: [],
    isError: false,
  })
  expect(backend.paramsOf('_qem/unstable/tools/call')).toEqual([
    { sessionId: 's', extensionName: 'dev', name: 'dev__shell', arguments: {} },
  ])
})

const uri = 'ui://clock'
test.each([
  [
    [
      null,
      { uri: 'ui://other', mime_type: 'text/html', text: '<p>', meta: { a: 1 } },
      { text: 'no' },
    ],
    { uri: 'ui://other', mimeType: 'text/html', text: '<p>', _meta: { a: 1 } },
  ],
  [
    [{ blob: 'R3LDvMOfZQ==', _meta: 'x' }],
    { uri, mimeType: null, text: 'Grüße', blob: 'R3LDvMOfZQ==' },
  ],
  [[{ mimeType: 'text/plain' }], { uri, mimeType: 'text/plain', text: '' }],
])('reads the contents %j as one resource', async (contents, resource) => {
  backend.answers['_qem/unstable/resources/read'] = () => ({ result: { contents } })
  expect(await readMcpResource('s', 'clock', uri)).toEqual(resource)
})

test('a missing resource or app is an error with the reason', async () => {
  backend.answers['_qem/unstable/resources/read'] = () => ({ result: { contents: [] } })
  await expect(readMcpResource('s', 'clock', uri)).rejects.toThrow(
    "Resource 'ui://clock' returned no contents",
  )
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['_qem/unstable/apps/export'] = () => {
    throw new RequestError(-32603, 'Internal error', 'There is no app "clock"')
  }
  await expect(exportMcpApp('clock')).rejects.toThrow('There is no app "clock"')
})

test('tool names are converted to title case', () => {
  expect(titleCaseWords(' my_own--API tool_')).toBe('My Own Api Tool')
})
