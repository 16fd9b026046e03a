/*
 * Tests how the state of a message's row follows from the messages around it: results and
 * permission requests of tool calls, chains of calls, and the model of the previous reply. The
 * small builders below make message contents, `say` wraps them in a message, and the tests pass
 * whole conversations to `computeMessageRowStates`.
 */
import { expect, test } from 'vitest'
import type { ChatMessage, MessageContent } from '../../../core/chat/chatMessage'
import { computeMessageRowStates } from './rowStates'
import { findToolCallChains } from './toolCallChains'

const text = (words: string): MessageContent => ({ type: 'text', text: words })
const call = (id: string): MessageContent => ({
  type: 'toolRequest',
  id,
  toolCall: { status: 'success', value: { name: 'read', arguments: {} } },
})
const answer = (id: string, said = ''): MessageContent => ({
  type: 'toolResponse',
  id,
  toolResult: {
    status: 'success',
    value: { content: [{ type: 'text', text: said }], isError: false },
  },
})
const ask = (id: string, generation: string): MessageContent => ({
  type: 'actionRequired',
  data: { actionType: 'toolConfirmation', id, generation, toolName: 'read', arguments: {} },
})

/**
 * The first content decides the role: a message that starts with a tool result comes from the
 * user, any other from the assistant.
 */
const say = (...content: MessageContent[]): ChatMessage => ({
  role: content[0]?.type === 'toolResponse' ? 'user' : 'assistant',
  created: 1,
  content,
  metadata: { userVisible: true, agentVisible: true },
})

/**
 * Gives, for each message, the result texts of its tool calls in the order of the calls, with
 * undefined for a call that has no result.
 */
const saidTo = (messages: ChatMessage[]) =>
  computeMessageRowStates(messages).map(({ toolStates }) =>
    toolStates.map(({ response }) => {
      const [content] = response?.toolResult.value.content ?? []
      return content?.type === 'text' ? content.text : undefined
    }),
  )

test('parallel tool calls that finish in reverse order keep their own results', () => {
  const messages = [say(call('a'), call('b')), say(answer('b', 'B')), say(answer('a', 'A'))]
  expect(saidTo(messages)[0]).toEqual(['A', 'B'])
})

// The rows are computed from the last message back, and a message's calls are looked up before its
// own results are stored. This is why only results from later messages can count.
test.each([
  {
    why: 'from the latest message',
    messages: [say(call('a')), say(answer('a', 'first')), say(answer('a', 'last'))],
    response: 'last',
  },
  {
    why: 'the last one within a message',
    messages: [say(call('a')), say(answer('a', 'first'), answer('a', 'last'))],
    response: 'last',
  },
  {
    why: 'not from the same or an earlier message',
    messages: [say(answer('a', 'before')), say(call('a'), answer('a', 'beside'))],
    response: undefined,
  },
])('a tool call gets one result: $why', ({ messages, response }) => {
  expect(saidTo(messages).flat()).toEqual([response])
})

test('a tool call shows its first permission request until that is answered', () => {
  const asked = [say(call('a')), say(ask('a', 'g1')), say(ask('a', 'g2')), say(ask('b', 'g3'))]
  const before = computeMessageRowStates(asked)
  expect(before[0]?.toolStates).toMatchObject([
    { confirmation: { generation: 'g1' }, isPending: true },
  ])
  // The match is by the id of the call, so the second request for "a" counts as shown inline too,
  // although the card keeps "g1". No message calls "b", so its request isn't inline.
  expect(before.map((row) => row.toolConfirmationShownInline)).toEqual([false, true, true, false])
  const after = computeMessageRowStates([...asked, say(answer('a'))])
  expect(after[0]?.toolStates).toMatchObject([{ isPending: false }])
})

test('tool calls without text between them form a chain, and only its end shows the time', () => {
  const messages = [
    say(text('Let me look'), call('a')),
    say(answer('a')),
    say(text(' …'), call('b')),
    say(call('c')),
    say(text('Now the other one'), call('d')),
    say(text('Done')),
    say(call('e')),
  ]
  // Message 1 holds only a result and doesn't break the chain, nor does the " …" in message 2. The
  // words in message 4 do, and the calls in 4 and 6 stand alone, so they form no chain.
  expect(findToolCallChains(messages)).toEqual([[0, 2, 3]])
  const hidden = computeMessageRowStates(messages).map(({ hideTimestamp }) => hideTimestamp)
  expect(hidden).toEqual([true, false, true, false, false, false, false])
})

test('each reply knows the model of the one before it', () => {
  const reply = (resolvedModel?: string, userVisible = true): ChatMessage => ({
    ...say(text('Hello')),
    metadata: { userVisible, agentVisible: true, inference: { resolvedModel } },
  })
  const messages = [reply('m1'), reply(), reply('m1'), reply('m3', false), reply('m2')]
  const models = computeMessageRowStates(messages).map((row) => row.previousResolvedModel)
  // A reply without a known model gets null but doesn't erase the model remembered so far. The
  // hidden "m3" counts as unknown, so "m2" is still compared with "m1".
  expect(models).toEqual([null, null, 'm1', null, 'm1'])
})
