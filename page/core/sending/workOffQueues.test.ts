import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reconnectAcpNow } from '../acp/connection'
import { windowBackend } from '../acp/windowBackend'
import { getPlainText } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage, endEdit, startEdit } from '../queue/queueChanges'
import { sessionApi } from '../session/sessionApi'
import { createTestBackend, stubBridge } from '../testBackend'
import { resendMessage, sendMessage, sendNow } from './sendMessage'
import { workOffQueues } from './workOffQueues'

let backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

let stop = () => {}
beforeEach(() => {
  stubBridge()
  stop = workOffQueues()
})
afterEach(() => stop())
afterAll(() => vi.unstubAllGlobals())

/** Opens a chat whose agent works until the test ends the turn. */
async function openChat({ steers = false } = {}) {
  const sessionId = crypto.randomUUID()
  let runId = 0
  let endTurn = (_answer: unknown) => {}
  const tellRun = (activeRunId: string | null) =>
    backend.update(sessionId, {
      sessionUpdate: 'session_info_update',
      _meta: { qem: { activeRunId } },
    })
  backend.answers['session/prompt'] = async (params) => {
    // The last message of an earlier test may still arrive, as it waits for a second of its own.
    if (params.sessionId !== sessionId) return new Promise(() => {})
    const end = new Promise((resolve) => {
      endTurn = resolve
    })
    runId += 1
    await tellRun(`run ${runId}`)
    return end
  }
  backend.answers['_qem/unstable/session/steer'] = ({ expectedRunId }) => {
    if (!steers) throw new Error('Too late')
    return { runId: expectedRunId, messageId: 'steer' }
  }
  backend.answers['session/load'] = () => ({})
  await sessionApi.loadSession(sessionId)
  const textsOf = (method: string) =>
    backend
      .paramsOf(method)
      .filter((params) => params.sessionId === sessionId)
      .map(({ prompt }) => (prompt as { text: string }[]).map(({ text }) => text).join())
  const getQueue = () => chatQueueStore.getSnapshot(sessionId)
  return {
    sessionId,
    tellRun,
    say: (msg: string) => sendMessage(sessionId, { msg, images: [] }, msg),
    idOf: (text: string) => getQueue().messages.find(({ content }) => content === text)?.id ?? '',
    prompts: () => textsOf('session/prompt'),
    steers: () => textsOf('_qem/unstable/session/steer'),
    shown: () => chatStoreReader.getSnapshot(sessionId)?.messages.map(getPlainText),
    waiting: () => getQueue().messages.map(({ content }) => content),
    isPaused: () => getQueue().paused,
    isWorking: () =>
      vi.waitFor(() =>
        expect(chatStoreReader.getSnapshot(sessionId)?.activeRunId).toBe(`run ${runId}`),
      ),
    async endTurn(answer: unknown = { stopReason: 'end_turn' }) {
      await tellRun(null)
      endTurn(answer)
    },
    isFree: () =>
      vi.waitFor(() => expect(getTurnStatus(chatStoreReader.getSnapshot(sessionId))).toBe('idle')),
  }
}

type Chat = Awaited<ReturnType<typeof openChat>>

test('queued messages go out one by one, each when the agent is free', async () => {
  const chat = await openChat()
  expect(['One', 'Two', 'Three'].map(chat.say)).toEqual([true, false, false])
  await chat.isWorking()
  expect([chat.prompts(), chat.waiting()]).toEqual([['One'], ['Two', 'Three']])
  await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'Two']))
  await chat.isWorking()
  await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'Two', 'Three']))
  expect([chat.shown(), chat.waiting()]).toEqual([['One', 'Two', 'Three'], []])
})

test('"stop" interrupts the agent and goes out alone', async () => {
  const chat = await openChat()
  for (const text of ['One', 'Two']) chat.say(text)
  await chat.isWorking()
  chat.say('Stop')
  expect(chat.prompts()).toEqual(['One'])
  await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'Stop']))
  await chat.isWorking()
  await chat.endTurn()
  expect([chat.waiting(), chat.isPaused()]).toEqual([['Two'], true])
  await chat.isFree()
  expect(chat.say('Go on')).toBe(true)
  expect(chat.isPaused()).toBe(false)
})

test.each([
  { steers: true, into: ['Three'], prompts: ['One'] },
  { steers: false, into: ['Three'], prompts: ['One', 'Three'] },
])('a message sent now goes before the others; the turn accepts it: $steers', async (way) => {
  const chat = await openChat(way)
  for (const text of ['One', 'Two', 'Three']) chat.say(text)
  await chat.isWorking()
  const sending = sendNow(chat.sessionId, chat.idOf('Three'))
  await vi.waitFor(() => expect(chat.steers()).toEqual(way.into))
  await sending
  if (!way.steers) await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(way.prompts))
  expect([chat.waiting(), chat.isPaused()]).toEqual([['Two'], true])
})

test('a message sent into a turn that ended without reading it is sent again', async () => {
  const chat = await openChat({ steers: true })
  for (const text of ['One', 'Faster']) chat.say(text)
  await chat.isWorking()
  await sendNow(chat.sessionId, chat.idOf('Faster'))
  expect([chat.shown(), chat.waiting()]).toEqual([['One', 'Faster'], []])
  await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'Faster']))
})

test.each([
  { end: 'ends', isPaused: false, prompts: ['Faster'] },
  { end: 'is stopped', isPaused: true, prompts: [] },
])(
  'a message that was sent into a turn of an earlier connection is not lost when that $end',
  async ({ isPaused, prompts }) => {
    const chat = await openChat({ steers: true })
    await chat.tellRun('run 0')
    await chat.isWorking()
    chat.say('Faster')
    await sendNow(chat.sessionId, chat.idOf('Faster'))
    expect([chat.steers(), chat.waiting()]).toEqual([['Faster'], []])
    if (isPaused) sessionApi.stop(chat.sessionId)
    else await chat.tellRun(null)
    await vi.waitFor(() => expect(chat.prompts()).toEqual(prompts))
    expect([chat.waiting(), chat.isPaused()]).toEqual([isPaused ? ['Faster'] : [], isPaused])
  },
)

test('a message that the agent takes while the user stops its turn does not go out again', async () => {
  const chat = await openChat({ steers: true })
  await chat.tellRun('run 0')
  await chat.isWorking()
  chat.say('Faster')
  const sending = sendNow(chat.sessionId, chat.idOf('Faster'))
  sessionApi.stop(chat.sessionId)
  await sending
  await vi.waitFor(() => expect([chat.waiting(), chat.isPaused()]).toEqual([['Faster'], true]))
  expect([chat.steers(), chat.prompts()]).toEqual([['Faster'], []])
})

test('a message that is sent again while the agent answers it waits for its own turn', async () => {
  const chat = await openChat()
  chat.say('One')
  await chat.isWorking()
  const id = chatStoreReader.getSnapshot(chat.sessionId)?.messages[0]?.id ?? ''
  resendMessage(chat.sessionId, id, { msg: 'One', images: [] })
  expect(chat.waiting()).toEqual(['One'])
  await chat.endTurn()
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'One']))
})

test('a message waits while it is edited, and goes out as it was changed', async () => {
  const chat = await openChat()
  for (const text of ['One', 'Two']) chat.say(text)
  await chat.isWorking()
  const id = chat.idOf('Two')
  chatQueueStore.update(chat.sessionId, startEdit(id))
  await chat.endTurn()
  await vi.waitFor(() =>
    expect(chatStoreReader.getSnapshot(chat.sessionId)?.activeRunId).toBeNull(),
  )
  expect(chat.prompts()).toEqual(['One'])
  chatQueueStore.update(chat.sessionId, endEdit(id, 'Another'))
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['One', 'Another']))
})

const recipe = {
  version: '1.0.0',
  title: 'Greeter',
  description: 'Greets',
  prompt: 'Greet {{ name }}',
  parameters: [
    { key: 'name', description: 'Who', input_type: 'string', requirement: 'required' } as const,
  ],
}

test.each([
  { why: 'waits for its values', rest: {}, first: undefined },
  { why: 'has them', rest: { user_recipe_values: { name: 'Ada' } }, first: 'Greet Ada' },
  { why: 'is from a schedule', rest: { session_type: 'scheduled' }, first: 'Greet {{ name }}' },
])('the first message of a recipe that $why: $first', async ({ rest, first }) => {
  const chat = await openChat()
  const session = chatStoreReader.getSnapshot(chat.sessionId)?.session
  if (session) chatStore.setSessionMetadata(chat.sessionId, { ...session, recipe, ...rest })
  const message = createQueuedMessage({ msg: recipe.prompt, images: [] })
  chatQueueStore.update(chat.sessionId, append({ ...message, isOpening: true }))
  await vi.waitFor(() => expect(chat.prompts()).toEqual(first ? [first] : []))
  expect(chat.waiting()).toEqual(first ? [] : [recipe.prompt])
})

/** Reconnects and reloads the conversation, which then has these prompts, each with a reply. */
async function reconnect(sessionId: string, prompts: string[]) {
  backend = createTestBackend()
  backend.answers['session/load'] = async () => {
    const tell = (sessionUpdate: 'user_message_chunk' | 'agent_message_chunk', text: string) =>
      backend.update(sessionId, {
        sessionUpdate,
        content: { type: 'text', text },
        messageId: crypto.randomUUID(),
      })
    for (const prompt of prompts) {
      await tell('user_message_chunk', prompt)
      await tell('agent_message_chunk', 'I see.')
    }
    return {}
  }
  reconnectAcpNow()
  chatStore.clearActivePromptAttempt(sessionId)
  await sessionApi.restoreSession(sessionId)
}

test.each([
  { history: ['Look', 'Look'], prompts: [], why: 'arrived all the same' },
  { history: ['Look'], prompts: ['Look'], why: 'never arrived' },
])('a message that a broken connection cut off $why', async ({ history, prompts }) => {
  const chat = await openChat()
  chat.say('Look')
  await chat.isWorking()
  await chat.endTurn()
  await chat.isFree()
  chat.say('Look')
  await reconnect(chat.sessionId, history)
  await vi.waitFor(() => expect(chat.shown()?.filter((text) => text === 'Look')).toHaveLength(2))
  expect(chat.waiting()).toEqual([])
  await chat.isFree()
  expect(chat.prompts()).toEqual(prompts)
})

test('a message that a turn may have taken before the connection broke waits for the end of it', async () => {
  const chat = await openChat()
  await chat.tellRun('run 0')
  await chat.isWorking()
  chat.say('Faster')
  backend.answers['_qem/unstable/session/steer'] = () => new Promise(() => {})
  const sending = sendNow(chat.sessionId, chat.idOf('Faster'))
  await vi.waitFor(() => expect(chat.steers()).toEqual(['Faster']))
  backend = createTestBackend()
  backend.answers['session/load'] = () => chat.tellRun('run 0').then(() => ({}))
  reconnectAcpNow()
  await sending
  await sessionApi.restoreSession(chat.sessionId)
  await sendNow(chat.sessionId, chat.idOf('Faster'))
  expect([chat.steers(), chat.waiting()]).toEqual([[], ['Faster']])
  backend.answers['session/load'] = () => ({})
  await chat.tellRun(null)
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['Faster']))
})

test.each([
  {
    how: 'was stopped before the agent had it',
    end: async ({ sessionId }: Chat) => sessionApi.stop(sessionId),
  },
  {
    how: 'has failed',
    async end(chat: Chat) {
      await chat.isWorking()
      await chat.endTurn(Promise.reject(new RequestError(-32603, 'Invalid key')))
      await chat.isFree()
    },
  },
])('a message whose turn $how waits until the user sends it again', async ({ end }) => {
  const chat = await openChat()
  chat.say('Look')
  await end(chat)
  await reconnect(chat.sessionId, [])
  await vi.waitFor(() => expect(chat.waiting()).toEqual(['Look']))
  expect([chat.isPaused(), chat.prompts()]).toEqual([true, []])
})

test('a turn is stopped again if the connection broke before the agent confirmed the stop', async () => {
  const chat = await openChat()
  chat.say('Delete src')
  await chat.isWorking()
  sessionApi.stop(chat.sessionId)
  await vi.waitFor(() => expect(backend.paramsOf('session/cancel')).toHaveLength(1))
  backend = createTestBackend()
  reconnectAcpNow()
  await vi.waitFor(() =>
    expect(backend.received).toEqual([['session/cancel', { sessionId: chat.sessionId }]]),
  )
})

test('what is written offline goes out once the network is back', async () => {
  const chat = await openChat()
  dispatchEvent(new Event('offline'))
  expect(chat.say('Look')).toBe(false)
  await vi.waitFor(() => expect(chat.waiting()).toEqual(['Look']))
  dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(chat.prompts()).toEqual(['Look']))
})

test('a chat with an unsent message shows an error when its backend has ended', async () => {
  const chat = await openChat()
  chat.say('Look')
  windowBackend.set({ hasStopped: true })
  windowBackend.set({ hasStopped: false })
  expect(chatStoreReader.getSnapshot(chat.sessionId)?.submitError).toBe('Connection lost')
})
