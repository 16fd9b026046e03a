import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { getAcpClient } from '../acp/connection'
import { AppEvents, onAppEvent } from '../appEvents'
import { type ChatMessage, ChatState, joinMessageText } from '../chat/chatMessage'
import { spokenSession } from '../chat/spokenSession'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { recordSent } from '../queue/sentMessages'
import { sendMessage } from '../sending/sendMessage'
import { workOffQueues } from '../sending/workOffQueues'
import { createTestBackend, stubBridge } from '../testBackend'
import { sessionApi } from './sessionApi'
import { toSessionRecord } from './sessionRecord'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const usualAnswers = { ...backend.answers }
beforeEach(async () => {
  for (const method of Object.keys(backend.answers)) delete backend.answers[method]
  Object.assign(backend.answers, usualAnswers)
  stubBridge()
  await getAcpClient()
  backend.received.length = 0
})
afterAll(() => vi.unstubAllGlobals())

const current = (sessionId: string) => chatStoreReader.getSnapshot(sessionId)
const texts = (sessionId: string) => current(sessionId)?.messages.map(joinMessageText)

const waiting = (sessionId: string) =>
  chatQueueStore.getSnapshot(sessionId).messages.map(({ content }) => content)

const said = (role: ChatMessage['role'], text: string, created: number): ChatMessage => ({
  id: text,
  role,
  created,
  content: [{ type: 'text', text }],
  metadata: { userVisible: true, agentVisible: true },
})

function talk(sessionId: string) {
  chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/work' }, {}))
  chatStore.setMessages(sessionId, [
    said('user', 'first', 10),
    said('assistant', 'one', 11),
    said('user', 'second', 20),
    said('assistant', 'two', 21),
  ])
}

const change = (
  sessionId: string,
  messageId: string,
  mode: 'edit' | 'fork' = 'edit',
  text = 'better',
) =>
  sessionApi.updateMessage(sessionId, messageId, text, mode, [], {
    getCurrentSnapshot: () => current(sessionId),
  })

const truncations = () => backend.paramsOf('_qem/unstable/session/conversation/truncate')
const prompts = () =>
  backend.paramsOf('session/prompt').map(({ prompt }) => (prompt as { text: string }[])[0]?.text)

test.each([
  ['first', 10, ['better']],
  ['second', 20, ['first', 'one', 'better']],
])('editing the %s message rewrites the conversation from there', async (id, time, after) => {
  talk(id)
  await change(id, id)
  expect(texts(id)).toEqual(after)
  expect(backend.received).toMatchObject([
    ['_qem/unstable/session/conversation/truncate', { sessionId: id, truncateFrom: time }],
    ['session/prompt', { prompt: [{ type: 'text', text: 'better' }] }],
  ])
  expect(current(id)?.chatState).toBe(ChatState.Idle)
})

test('a fork continues in a new session and leaves the old one unchanged', async () => {
  talk('forked')
  const forked = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_FORKED, forked)
  await change('forked', 'second', 'fork')
  stop()
  expect(backend.paramsOf('session/fork')).toEqual([
    { sessionId: 'forked', cwd: '/work', _meta: { conversationBefore: 20 } },
  ])
  expect(forked.mock.calls).toMatchObject([[{ sessionId: 'forked', newSessionId: 'fork' }]])
  expect(texts('forked')).toHaveLength(4)
  expect(waiting('fork')).toEqual(['better'])
})

test.each(['edit', 'fork'] as const)(
  'an %s that would also delete earlier messages is refused',
  async (mode) => {
    const sessionId = `shared ${mode}`
    talk(sessionId)
    const before = [said('assistant', 'one', 20), said('user', 'second', 20)]
    chatStore.setMessages(sessionId, [said('user', 'first', 10), ...before])
    await expect(change(sessionId, 'second', mode)).rejects.toThrow('in the same second')
    expect(backend.received).toEqual([])
    expect(texts(sessionId)).toEqual(['first', 'one', 'second'])
  },
)

test('an edit does nothing during a turn that has outlived its connection', async () => {
  talk('outlived')
  await backend.update('outlived', {
    sessionUpdate: 'session_info_update',
    _meta: { qem: { activeRunId: 'run' } },
  })
  await vi.waitFor(() => expect(current('outlived')?.activeRunId).toBe('run'))
  await change('outlived', 'second')
  expect(backend.received).toEqual([])
})

test('an edit first cancels a turn that waits for an approval, and does nothing during a busy one', async () => {
  talk('waiting')
  const endTurn = backend.hold('session/prompt')
  const turn = sessionApi.submitMessage('waiting', said('user', 'third', 30), {
    getCurrentSnapshot: () => current('waiting'),
  })
  await change('waiting', 'second')
  expect(backend.paramsOf('session/cancel')).toEqual([])
  expect(texts('waiting')).toHaveLength(4)

  const permission = backend.askPermission('waiting', 'tool')
  await vi.waitFor(() => expect(current('waiting')?.chatState).toBe(ChatState.WaitingForUserInput))
  const stopWorking = workOffQueues()
  sendMessage('waiting', { msg: 'Then this', images: [] })
  const changed = change('waiting', 'second')
  expect(await permission).toEqual({ outcome: { outcome: 'cancelled' } })
  // The conversation must not be truncated before the turn has ended. Until then the queue keeps the
  // new text, in case the window closes.
  expect(truncations()).toEqual([])
  expect(chatQueueStore.getSnapshot('waiting').sent).toContainEqual(
    expect.objectContaining({ content: 'better', isHeldBack: true }),
  )
  Object.assign(backend.answers, usualAnswers)
  endTurn({ stopReason: 'cancelled' })
  await Promise.all([turn, changed])
  await vi.waitFor(() => expect(prompts()).toEqual(['third', 'better', 'Then this']))
  expect(texts('waiting')).toEqual(['first', 'one', 'better', 'Then this'])
  stopWorking()
})

test('an edit is refused while another window runs a turn', async () => {
  talk('shared')
  void navigator.locks.request('qem.turn.shared', () => new Promise(() => {}))
  await expect(change('shared', 'first')).rejects.toThrow('at work in another window')
  expect([truncations(), texts('shared')?.length]).toEqual([[], 4])
})

test('a failed edit throws its reason, and the session stays usable', async () => {
  talk('broken')
  recordSent('broken', said('user', 'second', 20), { earlier: [] })
  await expect(change('broken', 'third')).rejects.toThrow(
    'Message with id third not found in current messages',
  )
  backend.answers['_qem/unstable/session/conversation/truncate'] = () => {
    throw new RequestError(-32603, 'Read only')
  }
  await expect(change('broken', 'second')).rejects.toThrow('Read only')
  expect(current('broken')?.chatState).toBe(ChatState.Idle)
  expect(chatQueueStore.getSnapshot('broken').sent).toMatchObject([{ content: 'second' }])
  expect(texts('broken')).toHaveLength(4)
})

test.each(['better', 'second'])(
  'an edit into "%s" that is stopped before its prompt was sent stays in the queue',
  async (text) => {
    const sessionId = `stopped ${text}`
    talk(sessionId)
    const truncate = backend.hold('_qem/unstable/session/conversation/truncate')
    const changed = change(sessionId, 'second', 'edit', text)
    await vi.waitFor(() => expect(backend.received).toHaveLength(1))
    sessionApi.stop(sessionId)
    truncate({})
    await changed
    expect(prompts()).toEqual([])
    expect(current(sessionId)).toMatchObject({
      chatState: ChatState.Idle,
      pendingCancelPromptAttemptId: null,
    })
    expect([texts(sessionId), waiting(sessionId)]).toEqual([['first', 'one'], [text]])
    expect(chatQueueStore.getSnapshot(sessionId).paused).toBe(true)
  },
)

test('an edit whose connection breaks during a spoken conversation waits in the queue', async () => {
  const sessionId = 'spoken'
  talk(sessionId)
  const stopWorking = workOffQueues()
  spokenSession.set({ sessionId })
  const truncate = backend.hold('_qem/unstable/session/conversation/truncate')
  const changed = change(sessionId, 'second')
  await vi.waitFor(() => expect(truncations()).toHaveLength(1))
  chatStore.clearActivePromptAttempt(sessionId)
  chatStore.startSessionLoad(sessionId)
  chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/work' }, {}))
  truncate({})
  await changed
  expect([texts(sessionId), waiting(sessionId)]).toEqual([['first', 'one'], ['better']])
  spokenSession.set({})
  stopWorking()
})
