import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, onAppEvent } from '../appEvents'
import { joinMessageText } from '../chat/chatMessage'
import { chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { chatQueueKey } from '../queue/queueState'
import { createTestBackend, stubBridge } from '../testBackend'
import { createSession } from './createSession'
import { createRecipeSession, startChatSession } from './startChat'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

beforeEach(() => {
  backend.received.length = 0
  stubBridge()
})
afterAll(() => vi.unstubAllGlobals())

const sentMeta = () => backend.paramsOf('session/new').at(-1)?._meta

test('a session gets the requested extensions, or else the default ones', async () => {
  await createSession('/work', [])
  expect(sentMeta()).toEqual({ client: 'qem-desktop', enabledExtensions: [] })
  await createSession('/work', undefined, { recipeId: 'r', recipeDeeplink: 'link' })
  expect(sentMeta()).toEqual({ client: 'qem-desktop', recipeId: 'r' })
})

test('a new session shows messages that arrived before the response to its creation', async () => {
  backend.answers['session/new'] = async () => {
    await backend.update('talkative', {
      sessionUpdate: 'agent_message_chunk',
      content: { type: 'text', text: 'Welcome' },
    })
    return { sessionId: 'talkative', _meta: { workingDir: '/elsewhere' } }
  }
  const opened: unknown[] = []
  const stops = [
    onAppEvent(AppEvents.SESSION_CREATED, (detail) => opened.push(detail?.session?.id)),
    onAppEvent(AppEvents.ADD_ACTIVE_SESSION, (detail) => opened.push(detail)),
  ]
  const navigate = vi.fn()
  const session = await startChatSession('Hi', navigate, '/work')
  for (const stop of stops) stop()

  expect(session).toMatchObject({ id: 'talkative', working_dir: '/elsewhere' })
  expect(chatStoreReader.getSnapshot('talkative')?.messages.map(joinMessageText)).toEqual([
    'Welcome',
  ])
  const initialMessage = { msg: 'Hi', images: [] }
  expect(opened).toEqual(['talkative', { sessionId: 'talkative', initialMessage }])
  expect(navigate).toHaveBeenCalledWith('pair', {
    disableAnimation: true,
    resumeSessionId: 'talkative',
  })
})

test('a first message is kept in the home queue, and in its chat’s queue once that exists', async () => {
  const create = backend.hold('session/new')
  const starting = startChatSession('Hi', () => {}, '/work')
  const kept = (key: string) => {
    const { sent, messages } = chatQueueStore.getSnapshot(key)
    return [...sent, ...messages].map(({ content }) => content)
  }
  expect(kept(chatQueueKey(null))).toEqual(['Hi'])
  create({ sessionId: 'new' })
  await starting
  expect([kept(chatQueueKey(null)), kept('new')]).toEqual([[], ['Hi']])
})

test('values from a recipe link are only sent to a backend that can limit them to one session', async () => {
  vi.stubGlobal('appConfig', { get: () => ({ city: 'Ulm' }) })
  Object.assign(stubBridge(), { hasAcceptedRecipeBefore: async () => true })
  backend.answers['_qem/unstable/recipes/decode'] = () => ({
    recipe: { title: 'Weather', description: 'Tells the weather' },
  })
  await expect(createRecipeSession('/work', { recipeDeeplink: 'link' })).rejects.toThrow(
    'does not support securely scoped deeplink recipe parameters',
  )
  expect(backend.paramsOf('session/new')).toEqual([])
})
