import type { SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { expect, test } from 'vitest'
import type { ChatMessage, MessageContent } from './chatMessage'
import { createChatSessionStore } from './state/createChatSessionStore'

type Facts = Record<string, unknown>

const chunk =
  (sessionUpdate: 'user_message_chunk' | 'agent_message_chunk' | 'agent_thought_chunk') =>
  (text: string, qem: Facts = {}): SessionUpdate => ({
    sessionUpdate,
    content: { type: 'text', text },
    _meta: { qem },
  })
const user = chunk('user_message_chunk')
const agent = chunk('agent_message_chunk')
const thought = chunk('agent_thought_chunk')

const call = (toolCallId: string, fields: Facts = {}): SessionUpdate => ({
  sessionUpdate: 'tool_call',
  toolCallId,
  title: `Run ${toolCallId}`,
  ...fields,
})
const callUpdate = (toolCallId: string, fields: Facts = {}): SessionUpdate => ({
  sessionUpdate: 'tool_call_update',
  toolCallId,
  ...fields,
})

const local = (role: ChatMessage['role'], id: string, text: string): ChatMessage => ({
  id,
  role,
  created: 1,
  content: [{ type: 'text', text }],
  metadata: { userVisible: true, agentVisible: true },
})

function showItem(item: MessageContent): string {
  switch (item.type) {
    case 'text':
      return item.text
    case 'thinking':
      return `(${item.thinking})`
    case 'toolRequest':
      return `call ${item.id}`
    case 'toolResponse': {
      const { content, isError } = item.toolResult.value
      const texts = content.map((block) => (block.type === 'text' ? block.text : block.type))
      return `${isError ? 'failure' : 'answer'} ${item.id} [${texts.join(', ')}]`
    }
    default:
      return item.type
  }
}

/** Formats each message as a line, such as "user u1 | Hello". */
const show = (messages: readonly ChatMessage[] = []) =>
  messages.map(({ role, id, content }) =>
    [role, id ?? '-', '|', content.map(showItem).join(' / ')].join(' '),
  )

function play(before: ChatMessage[], updates: SessionUpdate[]) {
  const store = createChatSessionStore()
  store.setMessages('s', before)
  for (const update of updates) store.applyAcpSessionNotification({ sessionId: 's', update })
  return store.getSnapshot('s')?.messages ?? []
}

const hello = [local('user', 'own', 'Hello')]
const picture = { type: 'image' as const, data: 'AAAA', mimeType: 'image/png' }

test.each<[string, ChatMessage[], SessionUpdate[], string[]]>([
  [
    'chunks without ids form one message, with thoughts between the text',
    [],
    [agent('One '), agent('two'), thought('hm'), thought('m'), agent('three')],
    ['assistant - | One two / (hmm) / three'],
  ],
  [
    'an id that arrives late is given to the message that is streaming in',
    [],
    [agent('One '), agent('two', { messageId: 'a' }), agent(' three', { messageId: 'a' })],
    ['assistant a | One two three'],
  ],
  [
    'a chunk with an id is added to its message, even if that is not the last one',
    [],
    [
      agent('A', { messageId: 'a' }),
      agent('B', { messageId: 'b' }),
      agent('a', { messageId: 'a' }),
    ],
    ['assistant a | Aa', 'assistant b | B'],
  ],
  [
    'a user message repeated by the backend adds nothing',
    hello,
    [user('Hello')],
    ['user own | Hello'],
  ],
  [
    'a longer text that begins with the user message replaces it',
    hello,
    [user('Hello all')],
    ['user own | Hello all'],
  ],
  [
    'a different text without an id is appended to the user message',
    hello,
    [user(' there')],
    ['user own | Hello there'],
  ],
  [
    'a repeated user message takes over the id from the backend',
    hello,
    [user('Hello', { messageId: 'u' })],
    ['user u | Hello'],
  ],
  [
    'equal texts with different ids are two messages',
    [],
    [user('Go on', { messageId: 'u1' }), user('Go on', { messageId: 'u2' })],
    ['user u1 | Go on', 'user u2 | Go on'],
  ],
  [
    'a repeated image takes over the id from the backend',
    [{ ...local('user', 'own', ''), content: [picture] }],
    [{ sessionUpdate: 'user_message_chunk', content: picture, messageId: 'u' }],
    ['user u | image'],
  ],
  [
    'a different text with an id is a new message',
    hello,
    [user('Hi', { messageId: 'u' })],
    ['user own | Hello', 'user u | Hi'],
  ],
  [
    'a tool result stands between the messages of the agent',
    [],
    [
      agent('Look:'),
      call('t', { rawInput: { path: '/' } }),
      callUpdate('t', { status: 'completed', rawOutput: 'files' }),
      agent('Done'),
    ],
    ['assistant - | Look: / call t', 'user - | answer t [files]', 'assistant - | Done'],
  ],
  [
    'a tool call that starts as completed gets its result from the next update only',
    [],
    [
      call('t', { status: 'completed' }),
      callUpdate('t', { rawOutput: 'one' }),
      callUpdate('t', { status: 'completed', rawOutput: 'two' }),
    ],
    ['assistant - | call t', 'user - | answer t [one]'],
  ],
  [
    'tool results with the same message id share a message',
    [],
    ['x', 'y'].map((id) =>
      callUpdate(id, { status: 'completed', _meta: { qem: { messageId: 'r' } } }),
    ),
    ['user r | answer x [] / answer y []'],
  ],
  [
    'a failed tool call always has a text',
    [],
    [
      callUpdate('a', { status: 'failed', title: 'Read' }),
      callUpdate('b', { status: 'failed' }),
      callUpdate('c', { status: 'failed', rawOutput: ' ', title: 'Read' }),
    ],
    [
      'user - | failure a [Read]',
      'user - | failure b [Tool call failed]',
      'user - | failure c [ ]',
    ],
  ],
])('%s', (_name, before, updates, after) => {
  expect(show(play(before, updates))).toEqual(after)
})

test('the placeholder for a missing reply is dropped when there is a real reply', () => {
  const limit = { outputTokenLimitReached: true, fallbackContent: true, messageId: 'a' }
  const [alone] = play([], [agent('No answer', limit)])
  expect(alone).toMatchObject({ content: [{ text: 'No answer' }], metadata: { ...limitFlags } })
  const [beside] = play([], [agent('Half an answ', { messageId: 'a' }), agent('No answer', limit)])
  expect(beside?.content).toMatchObject([{ text: 'Half an answ' }])
  expect(beside?.metadata).toMatchObject({ outputTokenLimitReached: true })
  expect(beside?.metadata.fallbackContent).toBeUndefined()
})

const limitFlags = { outputTokenLimitReached: true, fallbackContent: true }

test('a reply records its model, whether it begins with text, a thought or a tool call', () => {
  const inference = { provider: 'p', requestedModel: 'fast', resolvedModel: 'fast-2' }
  const facts = { messageId: 'a', inference }
  const beginnings = [
    agent('Yes', facts),
    thought('Well', facts),
    call('t', { _meta: { qem: facts } }),
  ]
  for (const beginning of beginnings) {
    const [reply] = play([], [beginning, agent('.', { ...facts, inference: { ...inference } })])
    expect(reply?.metadata.inference).toEqual(inference)
  }
  const [late] = play([], [agent('Yes', { messageId: 'a' }), agent('.', facts)])
  expect(late?.metadata.inference).toEqual(inference)
})

test('a tool result includes earlier updates of its call, even if the user wrote in between', () => {
  const store = createChatSessionStore()
  const tell = (update: SessionUpdate) =>
    store.applyAcpSessionNotification({ sessionId: 's', update })
  const content = [{ type: 'content', content: { type: 'text', text: 'half of it' } }]
  tell(call('t', { kind: 'read' }))
  tell(callUpdate('t', { status: 'in_progress', content }))
  store.addPendingLocalSteerMessage('s', local('user', 'steer', 'Faster'))
  tell(
    callUpdate('t', { status: 'completed', _meta: { qem: { mcpApp: { resourceUri: 'ui://t' } } } }),
  )
  const [, , answer] = store.getSnapshot('s')?.messages ?? []
  expect(answer?.content).toMatchObject([
    {
      toolResult: {
        value: { content: [{ text: 'half of it' }], _meta: { ui: { resourceUri: 'ui://t' } } },
      },
      metadata: { title: 'Run t', kind: 'read' },
    },
  ])
})

test('a chunk changes neither the other messages nor lists that were returned earlier', () => {
  const store = createChatSessionStore()
  const before = store.setMessages('s', [...hello, local('assistant', 'a', 'Hi')]).messages
  store.applyAcpSessionNotification({ sessionId: 's', update: agent('!', { messageId: 'a' }) })
  const after = store.getSnapshot('s')?.messages ?? []
  expect(show(before)).toEqual(['user own | Hello', 'assistant a | Hi'])
  expect(show(after)).toEqual(['user own | Hello', 'assistant a | Hi!'])
  expect(after[0]).toBe(before[0])
})

test('usage is stored in the message with the given id, or else in the latest reply', () => {
  const store = createChatSessionStore()
  store.setMessages('s', [local('assistant', 'a', 'One'), local('assistant', 'b', 'Two')])
  const tell = (messageId: string, outputTokens: number) =>
    store.applyAcpQemSessionNotification({
      sessionId: 's',
      update: {
        sessionUpdate: 'message_usage',
        messageId,
        usage: { outputTokens, isCompaction: false },
      },
    })
  store.applyAcpQemSessionNotification({
    sessionId: 's',
    update: { sessionUpdate: 'status_message', status: { type: 'notice', message: 'Note' } },
  })
  tell('a', 1)
  tell('unheard of', 2)
  const messages = store.getSnapshot('s')?.messages ?? []
  expect(messages.map(({ metadata }) => metadata.usage?.outputTokens)).toEqual([1, 2, undefined])
})
