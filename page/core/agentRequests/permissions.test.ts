/*
 * Sends permission requests through the real chat store and checks the agent's response, the chat
 * state and the cards on screen. `ask` returns the pending response with the generation that the
 * store was given, and an answer must name that generation to be accepted. The requests in `ask`
 * use the same tool call id, so a second one in the same session replaces the first, while other
 * sessions stay independent.
 */
import { type PermissionOptionKind, RequestError } from '@agentclientprotocol/sdk/unstable'
import { beforeEach, expect, test, vi } from 'vitest'
import { chatStore, chatStoreReader } from '../chat/store'
import {
  answerPermissionRequest,
  cancelSessionPermissionRequests,
  handlePermissionRequest,
  type PermissionChoice,
} from './permissions'

/**
 * Only observes: the real method still runs and shows the card.
 */
const shown = vi.spyOn(chatStore, 'applyPermissionRequest')
beforeEach(() => {
  chatStore.startPromptAttempt('s', 'attempt')
})
const chatState = () => chatStoreReader.getSnapshot('s')?.chatState

const cancelled = { outcome: { outcome: 'cancelled' } }
const selected = (optionId: string) => ({ outcome: { outcome: 'selected', optionId } })

/** Sends a permission request. Returns the pending response and the card's generation. */
function ask(
  sessionId: string,
  kinds: PermissionOptionKind[] = ['allow_once', 'reject_once'],
  signal?: AbortSignal,
) {
  // The option id differs from its kind, so the tests notice if a response carries the kind
  // instead of the id.
  const options = kinds.map((kind) => ({ kind, optionId: `option ${kind}`, name: kind }))
  const request = { sessionId, toolCall: { toolCallId: 'call' }, options }
  const response = handlePermissionRequest(request, signal)
  return { response, generation: shown.mock.lastCall?.[0].generation }
}

// Each row has the user's choice, the kinds on offer and the expected response. `allow_always`
// comes first in two rows, so picking by position would fail the first. In the third row the
// choice isn't on offer, and the request is cancelled rather than allowed once.
test.each<[PermissionChoice, PermissionOptionKind[], object]>([
  ['allow_once', ['allow_always', 'allow_once'], selected('option allow_once')],
  ['always_allow', ['allow_always', 'allow_once'], selected('option allow_always')],
  ['always_allow', ['allow_once', 'reject_once'], cancelled],
  ['deny_once', ['allow_once', 'reject_once'], selected('option reject_once')],
  ['cancel', ['allow_once', 'reject_once'], cancelled],
])('the choice %s with the options %j', async (choice, offered, answer) => {
  const { response, generation } = ask('s', offered)
  expect(chatState()).toBe('waitingForUserInput')
  expect(answerPermissionRequest('s', 'call', generation, choice)).toBe(true)
  expect(await response).toEqual(answer)
  expect(chatState()).toBe('streaming')
})

// An object is shown as it is, another value is wrapped as `input`, and null gives no arguments.
test.each([
  [{ path: '/' }, { path: '/' }],
  ['ls', { input: 'ls' }],
  [null, {}],
])('a tool call with the input %j shows the arguments %j', (rawInput, shownArguments) => {
  const toolCall = { toolCallId: 'call', rawInput }
  // Nobody answers this request. The rows share a session and a tool call, so each later row first
  // cancels the request of the row before.
  void handlePermissionRequest({ sessionId: 'tool', toolCall, options: [] })
  const [message] = chatStoreReader.getSnapshot('tool')?.messages ?? []
  expect(message?.content).toMatchObject([{ data: { arguments: shownArguments } }])
})

test('a card can answer only its own request, and only once', async () => {
  const first = ask('s')
  // Has the same session and tool call as the first request, which is therefore answered with a
  // cancellation at once.
  const second = ask('s')
  expect(await first.response).toEqual(cancelled)
  // The card of the replaced request still knows the old generation. Without the comparison, a
  // late click on it would answer the second question.
  for (const stale of [first.generation, undefined])
    expect(answerPermissionRequest('s', 'call', stale, 'allow_once')).toBe(false)
  // The refused answers must leave the store alone, as the second request is still open.
  expect(chatState()).toBe('waitingForUserInput')

  expect(answerPermissionRequest('s', 'call', second.generation, 'allow_once')).toBe(true)
  expect(await second.response).toEqual(selected('option allow_once'))
  expect(answerPermissionRequest('s', 'call', second.generation, 'allow_once')).toBe(false)
})

// The numbers are the cards left after the abort. A withdrawn request takes its card along and the
// turn goes on. After a lost connection the card stays and the chat keeps waiting, since the agent
// may repeat the request.
test.each([
  ['the agent withdraws it', RequestError.requestCancelled(), 0, 'streaming'],
  ['its connection is lost', new Error('ACP connection closed'), 1, 'waitingForUserInput'],
])(
  'when %s, a request can no longer be answered, but the next one can',
  async (_why, reason, shownAfter, state) => {
    const withdrawal = new AbortController()
    const first = ask('s', undefined, withdrawal.signal)
    withdrawal.abort(reason)
    expect(answerPermissionRequest('s', 'call', first.generation, 'allow_once')).toBe(false)
    expect(chatStoreReader.getSnapshot('s')).toMatchObject({ chatState: state })
    expect(chatStoreReader.getSnapshot('s')?.messages).toHaveLength(shownAfter)

    // Uses the same key as the aborted request, whose entry is gone, so the new one is answered
    // independently.
    const second = ask('s')
    expect(answerPermissionRequest('s', 'call', second.generation, 'allow_once')).toBe(true)
    expect(await second.response).toEqual(selected('option allow_once'))
  },
)

test('a question that comes after the user has stopped the turn is refused', async () => {
  // Sets the pending cancellation that `isBeingStopped` looks for. The request is then refused
  // before it is stored or shown, so the chat state doesn't go back to waiting.
  chatStore.startPromptCancellation('s', 'attempt')
  expect(await ask('s').response).toEqual(cancelled)
  expect(chatState()).toBe('idle')
})

test("cancelling one session's requests leaves those of another", async () => {
  const one = ask('one')
  const other = ask('other')
  cancelSessionPermissionRequests('one')
  expect(await one.response).toEqual(cancelled)
  expect(chatStoreReader.getSnapshot('one')?.messages).toEqual([])
  expect(chatStoreReader.getSnapshot('other')?.messages).toHaveLength(1)
  // The answer is accepted only if the other session's entry is still pending.
  expect(answerPermissionRequest('other', 'call', other.generation, 'deny_once')).toBe(true)
})
