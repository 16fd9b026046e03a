/*
 * Runs form requests against the real chat store, with fake timers in place of the five-minute
 * limit. `ask` starts a request and learns the form's id from a spy on the store. The tests then
 * submit, extend, abort or cancel by that id, and check both the response to the agent and the
 * state in the conversation.
 */
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isElicitation } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import {
  cancelSessionElicitations,
  extendElicitation,
  getExtendedExpiry,
  handleElicitationRequest,
  submitElicitation,
} from './elicitations'

/**
 * The spy still calls the real method, so forms do reach the store.
 */
const shown = vi.spyOn(chatStore, 'applyElicitationRequest')
beforeEach(() => {
  vi.useFakeTimers()
  shown.mockClear()
  chatStore.deleteSnapshot('s')
  chatStore.startPromptAttempt('s', 'attempt')
})
afterEach(() => vi.useRealTimers())

/** State of the only form in the conversation. */
function conversation() {
  const snapshot = chatStoreReader.getSnapshot('s')
  const item = snapshot?.messages.flatMap(({ content }) => content).find(isElicitation)
  return { chatState: snapshot?.chatState, ...item?.data }
}

const form = { mode: 'form', message: 'Which?', requestedSchema: {} }

function ask(sessionId: string, signal?: AbortSignal) {
  // The handler has no `await` before it shows the form, so the id is known as soon as the call
  // returns.
  const response = handleElicitationRequest({ ...form, sessionId }, signal)
  const id = shown.mock.lastCall?.[0].id ?? ''
  return { response, id }
}

test('a submitted form is sent to the agent once and doesn’t expire', async () => {
  const { response, id } = ask('s')
  expect(submitElicitation('other', id, {})).toBe(false)
  expect(submitElicitation('s', id, { size: 2 })).toBe(true)
  expect(submitElicitation('s', id, { size: 3 })).toBe(false)
  expect(await response).toEqual({ action: 'accept', content: { size: 2 } })
  // Lets the whole time limit pass. Submitting cleared the timer and removed the entry, so the
  // form stays submitted.
  await vi.advanceTimersByTimeAsync(300_000)
  expect(conversation()).toMatchObject({ chatState: 'streaming', isSubmitted: true })
})

test('a form expires five minutes after its last change', async () => {
  const { response, id } = ask('s')
  await vi.advanceTimersByTimeAsync(200_000)
  extendElicitation(id)
  expect(getExtendedExpiry(id)).toBe(Date.now() + 300_000)
  // The extension came at 200,000 ms, so the form now expires at 500,000 ms instead of 300,000.
  // This stops one millisecond short.
  await vi.advanceTimersByTimeAsync(299_999)
  expect(conversation()).toMatchObject({ chatState: 'waitingForUserInput', id })
  await vi.advanceTimersByTimeAsync(1)
  expect(await response).toEqual({ action: 'cancel' })
  const lapsed = { chatState: 'streaming', isCancelled: false, isExpired: true }
  expect(conversation()).toMatchObject(lapsed)
  expect(submitElicitation('s', id, {})).toBe(false)
})

test('a form that the agent withdraws is cancelled', async () => {
  const withdrawal = new AbortController()
  const { id } = ask('s', withdrawal.signal)
  // The reason decides the outcome: only a `RequestError` with the cancellation code counts as a
  // withdrawal. Abort listeners run synchronously, so the state can be checked right away.
  withdrawal.abort(RequestError.requestCancelled())
  expect(conversation()).toMatchObject({ chatState: 'streaming', isCancelled: true })
  expect(submitElicitation('s', id, {})).toBe(false)
})

test('a form that the agent requests again after a lost connection keeps its id and gets a new time limit', async () => {
  const connection = new AbortController()
  const first = ask('s', connection.signal)
  await vi.advanceTimersByTimeAsync(200_000)
  // Any other reason means a lost connection. The entry is dropped, so submitting fails, but the
  // form gets no final status because the agent may ask again.
  connection.abort(new Error('ACP connection closed'))
  expect(submitElicitation('s', first.id, {})).toBe(false)
  expect(conversation().isCancelled).toBeUndefined()

  const second = ask('s')
  expect(second.id).toBe(first.id)
  // This is 400,000 ms after the first request but only 200,000 after the second. The first timer
  // must have been cleared, since it would expire the new request, which has the same id.
  await vi.advanceTimersByTimeAsync(200_000)
  expect(submitElicitation('s', second.id, { size: 2 })).toBe(true)
  expect(await second.response).toEqual({ action: 'accept', content: { size: 2 } })
  // An interrupted id is reused only once. The same question now counts as a new form.
  expect(ask('s').id).not.toBe(first.id)
})

test("cancelling one session's forms leaves those of another", async () => {
  const one = ask('one')
  const other = ask('other')
  cancelSessionElicitations('one')
  expect(await one.response).toEqual({ action: 'cancel' })
  expect(submitElicitation('other', other.id, {})).toBe(true)
})

test('requests without a form or a session are refused without being shown', async () => {
  const refused = [{ ...form, sessionId: 's', mode: 'url' }, form, { ...form, sessionId: null }]
  // Each request fails another part of the check: a mode other than `form`, a missing session and
  // a null session.
  for (const request of refused)
    expect(await handleElicitationRequest(request)).toEqual({ action: 'cancel' })
  expect(shown).not.toHaveBeenCalled()
})
