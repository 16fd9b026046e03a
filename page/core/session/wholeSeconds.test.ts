import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUserMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { createTestBackend, stubBridge } from '../testBackend'
import { sessionApi } from './sessionApi'
import { canCutAt } from './wholeSeconds'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

beforeEach(() => {
  vi.useFakeTimers({ now: 50_900 })
  stubBridge()
})
afterEach(() => vi.useRealTimers())
afterAll(() => vi.unstubAllGlobals())

const getMessages = () => chatStoreReader.getSnapshot('s')?.messages ?? []

function send(text: string) {
  const message = createUserMessage(text, [])
  chatStore.setMessages('s', [...getMessages(), message])
  return sessionApi.submitMessage('s', message, {
    getCurrentSnapshot: () => chatStoreReader.getSnapshot('s'),
  })
}

test('a prompt waits until it gets a later timestamp than the message before it', async () => {
  await send('First')
  await backend.update('s', {
    sessionUpdate: 'agent_message_chunk',
    content: { type: 'text', text: 'One' },
    _meta: { qem: { created: 50 } },
  })
  backend.received.length = 0
  const sent = send('Second')
  await vi.advanceTimersByTimeAsync(999)
  expect(backend.paramsOf('session/prompt')).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(backend.paramsOf('session/prompt')).toHaveLength(1)
  await sent
  const [, , second] = getMessages()
  expect(second && canCutAt(getMessages(), second)).toBe(true)

  await vi.advanceTimersByTimeAsync(1000)
  void send('Third')
  await vi.advanceTimersByTimeAsync(0)
  expect(backend.paramsOf('session/prompt')).toHaveLength(2)
})
