import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getPlainText } from '../chat/chatMessage'
import { chatStoreReader } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { chatQueueStore } from '../queue/chatQueueStore'
import { sendMessage } from '../sending/sendMessage'
import { workOffQueues } from '../sending/workOffQueues'
import { createTestBackend, stubBridge } from '../testBackend'
import { stubLocks } from '../testLocks'
import { sessionApi } from './sessionApi'
import { followTurnClaims } from './turnClaims'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

let stops: (() => void)[] = []
let locks: ReturnType<typeof stubLocks>
beforeEach(() => {
  stubBridge()
  locks = stubLocks()
  backend.received.length = 0
  stops = [followTurnClaims(), workOffQueues()]
})
afterEach(() => {
  for (const stop of stops) stop()
})
afterAll(() => vi.unstubAllGlobals())

/** Simulates a turn in another window, until the returned function is called. */
function workElsewhere(sessionId: string, { isTold = true } = {}) {
  const name = `qem.turn.${sessionId}`
  void navigator.locks.request(name, () => new Promise(() => {}))
  const newValue = `${sessionId} 1`
  if (isTold) dispatchEvent(new StorageEvent('storage', { key: 'qem.begunTurn', newValue }))
  return () => {
    backend.answers['session/load'] = async () => {
      const content = { type: 'text', text: 'Go on' } as const
      await backend.update(sessionId, {
        sessionUpdate: 'user_message_chunk',
        messageId: 'theirs',
        content,
      })
      return {}
    }
    locks.free(name)
  }
}

const say = (sessionId: string, msg: string) => sendMessage(sessionId, { msg, images: [] }, msg)
const shown = (sessionId: string) =>
  chatStoreReader.getSnapshot(sessionId)?.messages.map(getPlainText)
const statusOf = (sessionId: string) => getTurnStatus(chatStoreReader.getSnapshot(sessionId))
const waiting = (sessionId: string) =>
  chatQueueStore.getSnapshot(sessionId).messages.map(({ content }) => content)

test.each([
  { when: 'has announced its turn', isOpenBefore: true, isTold: true },
  { when: 'began its turn before the chat was opened here', isOpenBefore: false, isTold: true },
  { when: 'has just begun', isOpenBefore: true, isTold: false },
])('a message waits for the turn and the messages of another window that $when', async (way) => {
  const sessionId = crypto.randomUUID()
  if (way.isOpenBefore) await sessionApi.loadSession(sessionId)
  const end = workElsewhere(sessionId, way)
  if (!way.isOpenBefore) await sessionApi.loadSession(sessionId)
  if (way.isTold) await vi.waitFor(() => expect(statusOf(sessionId)).toBe('elsewhere'))
  // An equal message from the other window must not be taken for this one.
  say(sessionId, 'Go on')
  await vi.waitFor(() => expect(waiting(sessionId)).toEqual(['Go on']))
  expect([shown(sessionId), backend.paramsOf('session/prompt')]).toEqual([[], []])
  end()
  await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
  expect(shown(sessionId)).toEqual(['Go on', 'Go on'])
})

test('a session is claimed until its turn has ended', async () => {
  const endTurn = backend.hold('session/prompt')
  await sessionApi.loadSession('own')
  say('own', 'Hello')
  await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
  expect(locks.listHeld()).toContain('qem.turn.own')
  expect(statusOf('own')).toBe('working')
  endTurn({ stopReason: 'end_turn' })
  await vi.waitFor(() => expect(locks.listHeld()).not.toContain('qem.turn.own'))
})
