/*
 * Tests the chat session store through its public methods, with one session `s` in a store that is
 * new for each test. The helpers `tell`, `chunk`, `steer` and `ask` feed it what a backend or a
 * user would send, while `texts`, `ids` and `state` read the latest snapshot. The cases cover
 * steering messages, open questions, cancellation and loading, where the order of calls decides
 * the result.
 */
import type { SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { beforeEach, expect, test } from 'vitest'
import { toSessionRecord } from '../../session/sessionRecord'
import { ChatState, createUserMessage, joinMessageText } from '../chatMessage'
import { type ChatSessionStore, createChatSessionStore } from './createChatSessionStore'

let store: ChatSessionStore
beforeEach(() => {
  store = createChatSessionStore()
})

const tell = (update: SessionUpdate) =>
  store.applyAcpSessionNotification({ sessionId: 's', update })

const chunk = (role: 'user' | 'agent', text: string, qem: object = {}) =>
  tell({
    sessionUpdate: `${role}_message_chunk`,
    content: { type: 'text', text },
    _meta: { qem },
  })

/**
 * The text defaults to the id, so that `texts()` shows which steering messages are left.
 */
const steer = (id: string, text = id) =>
  store.addPendingLocalSteerMessage('s', {
    ...createUserMessage(text, []),
    id,
    metadata: { userVisible: true, agentVisible: true, steer: true },
  })

const texts = () => store.getSnapshot('s')?.messages.map(joinMessageText)
const ids = () => store.getSnapshot('s')?.messages.map(({ id }) => id)

test('a steering message stays only if the backend confirms it, before or after it is shown', () => {
  store.startPromptAttempt('s', 'a')
  const queued = (messageId: string) =>
    tell({ sessionUpdate: 'session_info_update', _meta: { qem: { queuedSteer: { messageId } } } })
  // This confirmation arrives before the message exists here, so the store has to remember the id
  // until `steer` adds it.
  queued('early')
  steer('early')
  steer('late')
  queued('late')
  steer('never')
  expect(texts()).toEqual(['early', 'late', 'never'])
  // Ending the attempt drops unconfirmed steering messages, here only `never`.
  store.finishPromptAttemptIfCurrent('s', 'a')
  expect(texts()).toEqual(['early', 'late'])
})

test('a steering message that the backend repeats is shown once, with the backend’s id', () => {
  store.startPromptAttempt('s', 'a')
  steer('x', 'Faster')
  chunk('agent', 'Well', { messageId: 'm' })
  chunk('user', 'Faster', { messageId: 'y', steer: true })
  // The repeated message takes the place of the local one, so `y` stands before `m` although it
  // arrived later.
  expect(ids()).toEqual(['y', 'm'])
  store.finishPromptAttemptIfCurrent('s', 'a')
  // The end of the attempt must not remove `y` as an unconfirmed message.
  expect(ids()).toEqual(['y', 'm'])
})

test('the same text sent again later is a new message', () => {
  // No local steering message waits for its repetition here, so equal text is no reason to merge
  // the two.
  chunk('user', 'Go on', { messageId: 'u1', steer: true })
  chunk('agent', 'One', { messageId: 'a1' })
  chunk('user', 'Go on', { messageId: 'u2', steer: true })
  expect(ids()).toEqual(['u1', 'a1', 'u2'])
})

/**
 * The generation depends only on the call's id, so asking twice for one call gives equal
 * generations. The open question is then known as `permission:` plus that id.
 */
const ask = (toolCallId: string) =>
  store.applyPermissionRequest({
    generation: `of ${toolCallId}`,
    request: { sessionId: 's', toolCall: { toolCallId }, options: [] },
  })
const state = () => store.getSnapshot('s')?.chatState

test('a turn waits for the user until every question is answered', () => {
  store.startPromptAttempt('s', 'a')
  ask('one')
  ask('two')
  store.resolveUserInputRequest('s', 'permission:one')
  expect(state()).toBe(ChatState.WaitingForUserInput)
  store.resolveUserInputRequest('s', 'permission:two')
  expect(state()).toBe(ChatState.Streaming)
})

test('answering a question of a turn whose connection was lost leaves the chat idle', () => {
  // No attempt has been started, so there is no turn that could go on streaming after the answer.
  ask('one')
  store.resolveUserInputRequest('s', 'permission:one')
  expect(state()).toBe(ChatState.Idle)
})

test('a cancellation that could not be sent restores the turn', async () => {
  store.startPromptAttempt('s', 'a')
  ask('one')
  // An id other than the current attempt's changes nothing.
  expect(store.startPromptCancellation('s', 'another')).toBeUndefined()
  store.startPromptCancellation('s', 'a')
  expect(state()).toBe(ChatState.Idle)
  // Must be called while the cancellation is pending. Otherwise the promise resolves at once, and
  // awaiting it would prove nothing.
  const settled = store.waitForPromptCancellation('s', 'a')
  store.restorePromptCancellation('s', 'a')
  await settled
  expect(state()).toBe(ChatState.WaitingForUserInput)
  store.resolveUserInputRequest('s', 'permission:one')
  // Works only if the restoration brings back the open questions along with the chat state.
  expect(state()).toBe(ChatState.Streaming)
  expect(store.isCurrentPromptAttempt('s', 'a')).toBe(true)
})

test('a new permission request for a tool call replaces the earlier one', () => {
  ask('one')
  chunk('agent', 'Please', { messageId: 'm' })
  ask('one')
  // The second request leaves a single card, which moves behind the message that came in between.
  expect(ids()).toEqual(['m', 'acp_permission_one'])
  // A cancellation that names another generation leaves the card alone.
  store.cancelPermissionRequest('s', 'one', 'of another')
  expect(ids()).toHaveLength(2)
  store.cancelPermissionRequest('s', 'one', 'of one')
  expect(ids()).toEqual(['m'])
})

test('a load that ends while a prompt runs keeps streaming and shows updates that arrived meanwhile', () => {
  store.startPromptAttempt('s', 'a')
  const loading = store.startSessionLoad('s')
  chunk('user', 'Hello')
  tell({ sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId: 'run' } } })
  // `toBe` compares identity: updates during a load publish no new snapshot, not even for the
  // run's id.
  expect(store.getSnapshot('s')).toBe(loading)
  expect(loading.messages).toEqual([])
  const session = toSessionRecord({ sessionId: 's', cwd: '/' }, {})
  // The attempt is still active, so the end of the load leads to `Streaming` instead of `Idle`.
  expect(store.finishSessionLoad('s', session)).toMatchObject({
    chatState: ChatState.Streaming,
    activeRunId: 'run',
  })
  expect(texts()).toEqual(['Hello'])
})

test('what a running tool has printed before a lost connection stays until its result arrives', () => {
  const printed = () => {
    const last = store.getSnapshot('s')?.notifications.flat().at(-1)
    return last?.message.method === 'qem/live_output' ? last.message.text.pages.flat().join('') : ''
  }
  const print = (output: string) => {
    const params = { sequence: 1, chunks: [{ stream: 'stdout', output }], truncated: false }
    const _meta = { toolNotification: { type: 'live_output', params } }
    tell({ sessionUpdate: 'tool_call_update', toolCallId: 'c', status: 'in_progress', _meta })
  }
  store.startPromptAttempt('s', 'a')
  print('one ')
  // Ends the attempt but keeps its notifications, which only the start of another attempt empties.
  store.clearActivePromptAttempt('s')
  store.startSessionLoad('s')
  store.finishSessionLoad('s', toSessionRecord({ sessionId: 's', cwd: '/' }, {}))
  expect(printed()).toBe('one ')
  print('two')
  // Output after the load is appended to the text from before it.
  expect(printed()).toBe('one two')
  tell({ sessionUpdate: 'tool_call_update', toolCallId: 'c', status: 'completed' })
  expect(printed()).toBe('')
})

test.each([
  ['during the load', 0],
  ['before a load over the same connection', 1],
])('a question asked %s waits for the user after the load', (_when, loadsLater) => {
  // A question from before the load has to survive it, and one asked during the load has to wait
  // for its end to appear.
  if (loadsLater) ask('one')
  const loading = store.startSessionLoad('s')
  if (!loadsLater) ask('one')
  expect(store.getSnapshot('s')).toBe(loading)
  const session = toSessionRecord({ sessionId: 's', cwd: '/' }, {})
  expect(store.finishSessionLoad('s', session).chatState).toBe(ChatState.WaitingForUserInput)
  expect(ids()).toEqual(['acp_permission_one'])
  // Without a generation, the cancellation applies to whichever request the call has.
  store.cancelPermissionRequest('s', 'one')
  expect([state(), ids()]).toEqual([ChatState.Idle, []])
})

test('a progress message disappears when the agent continues', () => {
  const status = { type: 'progress' as const, message: 'Compacting' }
  store.applyAcpQemSessionNotification({
    sessionId: 's',
    update: { sessionUpdate: 'status_message', status },
  })
  expect(store.getSnapshot('s')?.progressMessage).toBe('Compacting')
  chunk('agent', 'Done')
  expect(store.getSnapshot('s')?.progressMessage).toBeUndefined()
})
