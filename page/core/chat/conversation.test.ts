import type { SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { expect, test } from 'vitest'
import type { ChatMessage, MessageContent } from './messages'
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

/** One line for each message, such as "user u1: Hello". */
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
    'chunks without ids form one message, thoughts among the text',
    [],
    [agent('One '), agent('two'), thought('hm'), thought('m'), agent('three')],
    ['assistant - | One two / (hmm) / three'],
  ],
  [
    'an id that comes late names the message that is being written',
    [],
    [agent('One '), agent('two', { messageId: 'a' }), agent(' three', { messageId: 'a' })],
    ['assistant a | One two three'],
  ],
  [
    'messages with ids grow wherever they stand',
    [],
    [
      agent('A', { messageId: 'a' }),
      agent('B', { messageId: 'b' }),
      agent('a', { messageId: 'a' }),
    ],
    ['assistant a | Aa', 'assistant b | B'],
  ],
  ['a repeated text adds nothing', hello, [user('Hello')], ['user own | Hello']],
  ['a longer one replaces it', hello, [user('Hello all')], ['user own | Hello all']],
  ['another one goes on with it', hello, [user(' there')], ['user own | Hello there']],
  ['a repeated one gives its id', hello, [user('Hello', { messageId: 'u' })], ['user u | Hello']],
  [
    'the same words that the user has sent twice are two messages',
    [],
    [user('Go on', { messageId: 'u1' }), user('Go on', { messageId: 'u2' })],
    ['user u1 | Go on', 'user u2 | Go on'],
  ],
  [
    'a repeated picture gives its id',
    [{ ...local('user', 'own', ''), content: [picture] }],
    [{ sessionUpdate: 'user_message_chunk', content: picture, messageId: 'u' }],
    ['user u | image'],
  ],
  [
    'another one with an id is a new message',
    hello,
    [user('Hi', { messageId: 'u' })],
    ['user own | Hello', 'user u | Hi'],
  ],
  [
    'the answer of a tool stands between the messages of the agent',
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
    'a call that begins completed is answered by its next update, and only once',
    [],
    [
      call('t', { status: 'completed' }),
      callUpdate('t', { rawOutput: 'one' }),
      callUpdate('t', { status: 'completed', rawOutput: 'two' }),
    ],
    ['assistant - | call t', 'user - | answer t [one]'],
  ],
  [
    'answers share the message that the backend names',
    [],
    ['x', 'y'].map((id) =>
      callUpdate(id, { status: 'completed', _meta: { qem: { messageId: 'r' } } }),
    ),
    ['user r | answer x [] / answer y []'],
  ],
  [
    'a failure always has a text',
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

test('the text that stands in for an answer gives way to a real one', () => {
  const limit = { outputTokenLimitReached: true, fallbackContent: true, messageId: 'a' }
  const [alone] = play([], [agent('No answer', limit)])
  expect(alone).toMatchObject({ content: [{ text: 'No answer' }], metadata: { ...limitFlags } })
  const [beside] = play([], [agent('Half an answ', { messageId: 'a' }), agent('No answer', limit)])
  expect(beside?.content).toMatchObject([{ text: 'Half an answ' }])
  expect(beside?.metadata).toMatchObject({ outputTokenLimitReached: true })
  expect(beside?.metadata.fallbackContent).toBeUndefined()
})

const limitFlags = { outputTokenLimitReached: true, fallbackContent: true }

test('a reply bears the model that has answered, however it begins', () => {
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

test('what a tool told before its end is part of its answer, also when the user wrote meanwhile', () => {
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

test('a chunk leaves every other message as it was, and what holders have got', () => {
  const store = createChatSessionStore()
  const before = store.setMessages('s', [...hello, local('assistant', 'a', 'Hi')]).messages
  store.applyAcpSessionNotification({ sessionId: 's', update: agent('!', { messageId: 'a' }) })
  const after = store.getSnapshot('s')?.messages ?? []
  expect(show(before)).toEqual(['user own | Hello', 'assistant a | Hi'])
  expect(show(after)).toEqual(['user own | Hello', 'assistant a | Hi!'])
  expect(after[0]).toBe(before[0])
})

test('usage goes to the message that it names, or else to the latest reply', () => {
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
