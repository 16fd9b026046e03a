import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { ChatState, createUserMessage, getPlainText } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { sessionApi } from '../../core/session/sessionApi'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { steerTurn } from './steerTurn'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
beforeEach(() => stubBridge())
afterAll(() => vi.unstubAllGlobals())

const tell = (sessionId: string, qem: object) =>
  backend.update(sessionId, { sessionUpdate: 'session_info_update', _meta: { qem } })

/** Answers the function that ends the turn. */
async function startTurn(sessionId: string) {
  await sessionApi.loadSession(sessionId)
  const endTurn = backend.hold('session/prompt')
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  void sessionApi.submitMessage(sessionId, createUserMessage('Go', []), { getCurrentSnapshot })
  await tell(sessionId, { activeRunId: 'run' })
  await vi.waitFor(() => expect(getCurrentSnapshot()?.activeRunId).toBe('run'))
  return async () => {
    endTurn({ stopReason: 'end_turn' })
    await vi.waitFor(() => expect(getCurrentSnapshot()?.chatState).toBe(ChatState.Idle))
  }
}

const queued = (sessionId: string) =>
  chatQueueStore.getSnapshot(sessionId).messages.map(({ content }) => content)
const said = (sessionId: string) =>
  chatStoreReader.getSnapshot(sessionId)?.messages.map(getPlainText)

test.each([
  { sessionId: 'read', isRead: true, waiting: [], shown: ['Faster'] },
  { sessionId: 'unread', isRead: false, waiting: ['Faster'], shown: [] },
])('a message sent into a turn that leaves it $sessionId', async (outcome) => {
  const { sessionId, isRead, waiting, shown } = outcome
  const endTurn = await startTurn(sessionId)
  backend.answers['_qem/unstable/session/steer'] = () => ({ runId: 'run', messageId: 'steer' })
  expect(await steerTurn(sessionId, { msg: 'Faster', images: [] })).toBe(true)
  expect(said(sessionId)).toEqual(['Faster'])
  if (isRead) await tell(sessionId, { queuedSteer: { messageId: 'steer' } })
  await endTurn()
  expect([queued(sessionId), said(sessionId)]).toEqual([waiting, shown])
})
