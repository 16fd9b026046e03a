import { RequestError } from '@agentclientprotocol/sdk/unstable'
import type { AppBridge } from '@modelcontextprotocol/ext-apps/app-bridge'
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { createAppRequests } from './appRequests'
import { createAppBridge } from './connectApp'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
beforeEach(() => void stubBridge())

type Transport = Parameters<AppBridge['connect']>[0]

const suggest = vi.fn()
const text = (text: string) => ({ type: 'text', text })

/** Sends a request as an app does. Returns the response. */
async function ask(method: string, params: object) {
  const context = {
    sessionId: 's',
    extensionName: 'files',
    invalidUrl: '',
    append: vi.fn(),
    suggest,
    activeMode: 'inline' as const,
    requestDisplayMode: () => 'inline' as const,
  }
  const bridge = createAppBridge(
    {},
    createAppRequests(() => context, { isActive: false }),
  )
  const send = vi.fn<Transport['send']>(async () => {})
  const transport: Transport = { start: async () => {}, close: async () => {}, send }
  await bridge.connect(transport)
  transport.onmessage?.({ jsonrpc: '2.0', method: 'ui/notifications/initialized' })
  transport.onmessage?.({ jsonrpc: '2.0', id: 1, method, params: { ...params } })
  await expect.poll(() => send.mock.calls.length).toBe(1)
  return send.mock.lastCall?.[0]
}

test.each([
  ['ui/download-file', { contents: [] }, -32601, 'Unhandled JSON-RPC method: ui/download-file'],
  ['tools/call', { name: 'save', arguments: {} }, -32603, 'The disk is full'],
  ['resources/read', { uri: 'file:///a' }, -32603, 'The disk is full'],
])('%s fails for the app, with the reason', async (method, params, code, message) => {
  const fail = () => {
    throw new RequestError(-32603, 'Internal error', 'The disk is full')
  }
  backend.answers['_qem/unstable/tools/call'] = fail
  backend.answers['_qem/unstable/resources/read'] = fail
  expect(await ask(method, params)).toMatchObject({ error: { code, message } })
})

test("all of a message's texts arrive", async () => {
  const content = [text(''), text('Look at this:'), { type: 'image' }, text('42')]
  expect(await ask('ui/message', { role: 'user', content })).toMatchObject({ result: {} })
  expect(suggest).toHaveBeenCalledExactlyOnceWith('Look at this:\n\n42')
})
