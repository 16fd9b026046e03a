/*
 * Runs `sessionApi` against a test backend that takes the place of the socket, so that requests,
 * notifications and the chat store work together as in a window. A test submits a message, steers
 * the backend's answer, and then compares three things: the outcome of the submission, the calls
 * of `onFinish`, and the session's snapshot. The order matters in many of them, since stopping or
 * losing a turn has different results before and after the prompt has reached the backend.
 */
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, onAppEvent } from '../appEvents'
import { ChatState, createUserMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage } from '../queue/queueChanges'
import { createTestBackend, stubBridge } from '../testBackend'
import { sessionApi } from './sessionApi'

const backend = createTestBackend()
// Vitest moves this call above the imports, where `backend` isn't initialised yet. That works
// because the inner function reads it only when a connection is opened.
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

/**
 * A shallow copy is enough, as tests replace whole answers. The chat store isn't reset between
 * tests, so a session's state can last beyond the test that made it.
 */
const usualAnswers = { ...backend.answers }
beforeEach(() => {
  Object.assign(backend.answers, usualAnswers)
  backend.received.length = 0
  stubBridge()
})
afterAll(() => vi.unstubAllGlobals())

const current = (sessionId: string) => chatStoreReader.getSnapshot(sessionId)

/**
 * Adds the message to the conversation first, as `submitMessage` is handed one that is already
 * shown. The outcome is returned as a promise, so that a test can act while the turn runs.
 */
function submit(sessionId: string, text = 'Hello') {
  const onFinish = vi.fn()
  const message = createUserMessage(text, [])
  chatStore.setMessages(sessionId, [...(current(sessionId)?.messages ?? []), message])
  const getCurrentSnapshot = () => current(sessionId)
  const outcome = sessionApi.submitMessage(sessionId, message, { getCurrentSnapshot, onFinish })
  return { outcome, onFinish }
}

const fail = (code: number, message: string, data?: unknown) => () => {
  throw new RequestError(code, message, data)
}

test('a session runs one prompt at a time, until its turn ends', async () => {
  const endTurn = backend.hold('session/prompt')
  const { outcome, onFinish } = submit('one', ' Hello ')
  // Checked without waiting: the session must be busy as soon as `submitMessage` returns, or the
  // second prompt below could slip in.
  expect(current('one')?.chatState).toBe(ChatState.Streaming)
  expect(await submit('one').outcome).toBe('refused')
  endTurn({ stopReason: 'end_turn' })
  expect(await outcome).toBe('finished')
  // One call without an error text means that the turn ended well.
  expect(onFinish.mock.calls).toEqual([[undefined]])
  expect(current('one')).toMatchObject({ chatState: ChatState.Idle, activePromptAttemptId: null })
  expect(backend.paramsOf('session/prompt')).toEqual([
    {
      sessionId: 'one',
      prompt: [{ type: 'text', text: ' Hello ' }],
      _meta: { qem: { unrolledAgentLoop: true } },
    },
  ])
})

test('a stopped turn ends at once and is not reported, however the agent ends it', async () => {
  const endTurn = backend.hold('session/prompt')
  const { outcome, onFinish } = submit('stopped')
  // The prompt must have arrived before the stop. Otherwise it would never be sent, and there
  // would be no turn to cancel.
  await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
  const permission = backend.askPermission('stopped', 'tool')
  await vi.waitFor(() => expect(current('stopped')?.chatState).toBe(ChatState.WaitingForUserInput))

  // The chat is idle at once and the open permission question is answered as cancelled, although
  // the prompt request is still pending.
  sessionApi.stop('stopped')
  expect(current('stopped')?.chatState).toBe(ChatState.Idle)
  expect(await permission).toEqual({ outcome: { outcome: 'cancelled' } })
  await vi.waitFor(() =>
    expect(backend.paramsOf('session/cancel')).toContainEqual({ sessionId: 'stopped' }),
  )
  // Until the agent has ended the old turn, a new message is rejected with an error, unlike the
  // `refused` outcome during a running turn.
  await expect(submit('stopped').outcome).rejects.toThrow('cancellation is pending')

  // An error that arrives after the stop only confirms the end: it clears the pending cancellation
  // and leaves no `submitError`.
  endTurn(Promise.reject(new RequestError(-32603, 'Cancelled')))
  expect(await outcome).toBe('stopped')
  expect(onFinish).not.toHaveBeenCalled()
  expect(current('stopped')).toMatchObject({ pendingCancelPromptAttemptId: null })
  expect(current('stopped')?.submitError).toBeUndefined()
})

test('a turn that has outlived its connection can be stopped too', async () => {
  // Gives the session a run id but no prompt attempt. Stopping must then clear the run id locally
  // and still send the cancellation.
  chatStore.applyAcpSessionNotification({
    sessionId: 'outlived',
    update: { sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId: 'run' } } },
  })
  sessionApi.stop('outlived')
  expect(current('outlived')?.activeRunId).toBeNull()
  await vi.waitFor(() =>
    expect(backend.paramsOf('session/cancel')).toEqual([{ sessionId: 'outlived' }]),
  )
})

test('a prompt that is stopped before it was sent is never sent', async () => {
  const { outcome, onFinish } = submit('early')
  // Comes in the same tick as the submission, before the request goes out. The pending
  // cancellation must be cleared here too, since no answer from the agent will do it.
  sessionApi.stop('early')
  expect(await outcome).toBe('stopped')
  expect(backend.paramsOf('session/prompt')).toEqual([])
  expect(onFinish).not.toHaveBeenCalled()
  expect(current('early')?.pendingCancelPromptAttemptId).toBeNull()
})

test('a turn that a lost connection cuts off does not count as failed', async () => {
  const endTurn = backend.hold('session/prompt')
  const { outcome, onFinish } = submit('cut off')
  await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
  // The attempt is gone before its request fails, which is why the same kind of error gives
  // `cutOff` here and not `failed`.
  chatStore.clearActivePromptAttempt('cut off')
  endTurn(Promise.reject(new RequestError(-32603, 'ACP connection closed')))
  expect(await outcome).toBe('cutOff')
  expect(onFinish).not.toHaveBeenCalled()
  expect(current('cut off')?.submitError).toBeUndefined()
})

// The rows differ in the reply that is there when the run ends, and in whether the user stops it
// first. Only a run with a reply and no stop is reported; an empty reply counts as cut off.
test.each([
  ['finishes', 1, 'Done', () => {}],
  ['is stopped', 0, 'Half of it', () => sessionApi.stop('outlived turn')],
  ['is cut off later', 0, '', () => {}],
])(
  'a turn that outlives its connection and %s is reported %i times',
  async (_what, reports, reply, interfere) => {
    const sessionId = 'outlived turn'
    const tell = (activeRunId: string | null) =>
      backend.update(sessionId, {
        sessionUpdate: 'session_info_update',
        _meta: { qem: { activeRunId } },
      })
    const endTurn = backend.hold('session/prompt')
    // The notice of the active run comes before the load is answered, so a loaded session already
    // knows that its turn goes on.
    backend.answers['session/load'] = () => tell('run').then(() => ({}))
    await sessionApi.loadSession(sessionId)
    const { outcome, onFinish } = submit(sessionId)
    await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
    const messages = current(sessionId)?.messages ?? []
    // Loses the connection in the middle of the turn. The request settles, but `onFinish` must
    // stay silent, as the run may still finish.
    chatStore.clearActivePromptAttempt(sessionId)
    endTurn(Promise.reject(new RequestError(-32603, 'ACP connection closed')))
    await outcome
    await sessionApi.restoreSession(sessionId)
    const answer = { ...createUserMessage(reply, []), role: 'assistant' as const }
    chatStore.setMessages(sessionId, [...messages, answer])
    expect(onFinish).not.toHaveBeenCalled()

    interfere()
    // Clearing the run id is what ends the outlived turn. The report, if there is one, comes from
    // this notification and not from the prompt request.
    await tell(null)
    await vi.waitFor(() => expect(current(sessionId)?.activeRunId).toBeNull())
    expect(onFinish).toHaveBeenCalledTimes(reports)
  },
)

// The sign-in code has a fixed text that replaces `Auth`. For other errors the details win over
// the message, so `Internal error` shows only what came with it, while `Out of order` has no
// details and is shown itself.
test.each([
  ['sign-in', fail(-32000, 'Auth'), 'Sign in to your provider, then try again.'],
  ['details', fail(-32603, 'Internal error', 'The model is overloaded'), 'The model is overloaded'],
  ['message', fail(-32603, 'Out of order'), 'Out of order'],
])('a failed turn shows its error: %s', async (sessionId, answer, text) => {
  backend.answers['session/prompt'] = answer
  const { outcome, onFinish } = submit(sessionId)
  expect(await outcome).toBe('failed')
  expect(onFinish.mock.calls).toEqual([[text]])
  expect(current(sessionId)).toMatchObject({ submitError: text, chatState: ChatState.Idle })
})

test('used-up credits add a notice to the conversation', async () => {
  const data = { reason: 'credits_exhausted', url: 'https://top.up' }
  backend.answers['session/prompt'] = fail(-32603, 'No credits left', data)
  const { outcome, onFinish } = submit('credits')
  expect(await outcome).toBe('failed')
  // The outcome is `failed`, yet no text is passed on, because the notice in the conversation
  // already tells the user. It is marked as invisible to the agent.
  expect(onFinish.mock.calls).toEqual([[undefined]])
  const { messages, submitError } = current('credits') ?? {}
  expect(submitError).toBe('insufficient credit balance')
  expect(messages).toHaveLength(2)
  expect(messages?.[1]).toMatchObject({
    content: [{ msg: 'No credits left', data: { top_up_url: 'https://top.up' } }],
    metadata: { userVisible: true, agentVisible: false },
  })
})

test('a message to a lost session creates a new one, once, and the queue moves there', async () => {
  const forked = vi.fn()
  const deleted = vi.fn()
  const stops = [
    onAppEvent(AppEvents.SESSION_FORKED, forked),
    onAppEvent(AppEvents.SESSION_DELETED, deleted),
  ]
  backend.answers['session/prompt'] = fail(-32603, 'Internal error', 'SESSION_GONE: no such one')
  backend.answers['session/new'] = () => ({ sessionId: 'next' })
  await sessionApi.loadSession('gone')
  const later = createQueuedMessage({ msg: 'And then', images: [] })
  // Queued before the lost message is submitted, yet it must end up behind it in the new session's
  // queue.
  chatQueueStore.update('gone', append(later))
  const first = submit('gone', 'Still there?')
  expect(await first.outcome).toBe('movedToNewSession')
  expect(first.onFinish).not.toHaveBeenCalled()
  expect(backend.paramsOf('session/new')).toEqual([
    { cwd: '/work', mcpServers: [], _meta: { client: 'qem-desktop' } },
  ])
  expect(deleted.mock.calls).toEqual([[{ sessionId: 'gone' }]])
  expect(forked.mock.calls).toEqual([
    [{ sessionId: 'gone', newSessionId: 'next', isReplaced: true }],
  ])
  const waiting = chatQueueStore.getSnapshot('next').messages.map(({ content }) => content)
  expect(waiting).toEqual(['Still there?', 'And then'])

  // The prompt still fails in the same way. Neither the session that was replaced nor its
  // replacement may be replaced again, so both report the error; otherwise a backend that keeps
  // answering like this would cause an endless chain of sessions.
  for (const sessionId of ['gone', 'next']) {
    const again = submit(sessionId)
    await again.outcome
    expect(again.onFinish).toHaveBeenCalledWith('SESSION_GONE: no such one')
  }
  expect(forked).toHaveBeenCalledOnce()
  for (const stop of stops) stop()
})
