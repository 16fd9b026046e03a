import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { ToastService } from '../../ui/toasts/ToastService'
import { reconnectAcpNow } from '../acp/connection'
import { windowBackend } from '../acp/windowBackend'
import { AppEvents, onAppEvent } from '../appEvents'
import { ChatState, joinMessageText } from '../chat/chatMessage'
import { keepFailures } from '../chat/keptFailures'
import { chatStore, chatStoreGlobal, chatStoreReader } from '../chat/store'
import { createTestBackend, stubBridge } from '../testBackend'
import { keepLoaded } from './keepLoaded'
import { loadSessionInFolder } from './loadSession'
import { sessionApi } from './sessionApi'

const backend = createTestBackend()
let { stream } = backend
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => stream }))

const usualAnswers = { ...backend.answers }
beforeEach(() => {
  Object.assign(backend.answers, usualAnswers)
  backend.received.length = 0
  stubBridge()
  windowBackend.set({ hasStopped: false })
})
afterAll(() => vi.unstubAllGlobals())

const current = (sessionId: string) => chatStoreReader.getSnapshot(sessionId)
const texts = (sessionId: string) => current(sessionId)?.messages.map(joinMessageText)

/** Handles `session/load` by sending a conversation of this many messages. */
const replay =
  (length: number, { update } = backend) =>
  async ({ sessionId }: Record<string, unknown>) => {
    for (let index = 0; index < length; index++)
      for (const text of ['part ', String(index)])
        await update(String(sessionId), {
          sessionUpdate: index % 2 ? 'agent_message_chunk' : 'user_message_chunk',
          messageId: `m${index}`,
          content: { type: 'text', text },
        })
    return {}
  }

test('a history is shown once it is complete, and concurrent loads share one request', async () => {
  backend.answers['session/load'] = replay(3)
  const published: unknown[] = []
  const stop = chatStoreGlobal.subscribeAll((_id, { chatState, messages }) =>
    published.push([chatState, messages.length]),
  )
  const onSessionLoaded = vi.fn()
  await Promise.all([
    sessionApi.loadSession('s', { onSessionLoaded }),
    sessionApi.loadSession('s', { onSessionLoaded }),
  ])
  expect(published).toEqual([
    [ChatState.LoadingConversation, 0],
    [ChatState.Idle, 3],
  ])
  expect(texts('s')).toEqual(['part 0', 'part 1', 'part 2'])
  expect(current('s')?.session).toMatchObject({ id: 's', working_dir: '/work' })
  expect(onSessionLoaded).toHaveBeenCalledTimes(2)
  expect(backend.paramsOf('session/load')).toHaveLength(1)

  backend.answers['session/load'] = replay(4)
  await sessionApi.restoreSession('s')
  expect(texts('s')).toHaveLength(4)
  stop()
})

test('a history can be read before the slowest extension has started', async () => {
  let start = () => {}
  const started = new Promise<void>((resolve) => {
    start = resolve
  })
  backend.answers['session/load'] = async (params) => {
    await replay(3)(params)
    await started
    return {}
  }
  const loading = sessionApi.loadSession('slow')
  await vi.waitFor(() => expect(current('slow')?.messagesToRead).toHaveLength(3), 5000)
  // What isn't on the screen, such as unsent messages, goes by the messages of a loaded session.
  expect(current('slow')).toMatchObject({ chatState: ChatState.LoadingConversation, messages: [] })
  start()
  await loading
  expect(current('slow')?.messagesToRead).toBeUndefined()
  expect(texts('slow')).toHaveLength(3)
})

test('a session whose folder is gone is loaded in another one, which it keeps', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['session/load'] = ({ cwd }) => {
    if (cwd === '/work') throw new RequestError(1, 'Internal error', 'No such folder')
    return { _meta: { workingDir: '/work' } }
  }
  await sessionApi.loadSession('moved')
  expect(current('moved')?.sessionLoadError).toBe('No such folder')
  await loadSessionInFolder('moved', '/found')
  expect(current('moved')).toMatchObject({ session: { working_dir: '/found' } })
  expect(current('moved')?.sessionLoadError).toBeUndefined()
  expect(backend.paramsOf('_qem/unstable/session/working-dir/update')).toEqual([
    { sessionId: 'moved', workingDir: '/found' },
  ])
})

test('a broken extension is reported when a chat is opened, and not after each reconnect', async () => {
  const report = vi.spyOn(ToastService.getInstance(), 'error').mockReturnValue()
  const extensionResults = [{ name: 'weather', success: false, error: 'Timeout' }]
  backend.answers['session/load'] = () => ({ _meta: { extensionResults } })
  await sessionApi.loadSession('broken')
  await sessionApi.restoreSession('broken')
  expect(backend.paramsOf('session/load')).toHaveLength(2)
  expect(report).toHaveBeenCalledOnce()
})

test('a session that is already loaded is only announced', async () => {
  await sessionApi.loadSession('known')
  backend.received.length = 0
  const announced = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, announced)
  await sessionApi.loadSession('known')
  expect(announced.mock.calls).toEqual([[{ sessionId: 'known' }]])
  expect(backend.paramsOf('session/load')).toEqual([])
  stop()
})

test('a session that another window has continued is loaded again, one continued here is not', async () => {
  const sessionId = 'shared'
  const grow = (messageCount: number) => {
    backend.answers['_qem/unstable/session/info'] = () => ({
      session: { sessionId, cwd: '/work', _meta: { messageCount } },
    })
    backend.answers['session/load'] = replay(messageCount)
  }
  const open = async () => {
    await sessionApi.loadSession(sessionId)
    return [texts(sessionId)?.length, backend.paramsOf('session/load').length]
  }
  grow(2)
  expect([await open(), await open()]).toEqual([
    [2, 1],
    [2, 1],
  ])
  grow(4)
  expect([await open(), await open()]).toEqual([
    [4, 2],
    [4, 2],
  ])

  await replay(5)({ sessionId })
  await vi.waitFor(() => expect(texts(sessionId)).toHaveLength(5))
  grow(5)
  expect([await open(), await open()]).toEqual([
    [5, 2],
    [5, 2],
  ])
  grow(7)
  expect(await open()).toEqual([7, 3])
})

test('a failed load shows its error, and the next call tries again', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  backend.answers['session/load'] = () => {
    throw new RequestError(-32603, 'Internal error', 'The file is damaged')
  }
  await sessionApi.loadSession('damaged')
  expect(current('damaged')).toMatchObject({
    sessionLoadError: 'The file is damaged',
    chatState: ChatState.Idle,
  })
  expect(log).toHaveBeenCalledWith('Failed to load ACP session:', expect.anything())
  log.mockRestore()

  backend.answers['session/load'] = replay(1)
  await sessionApi.loadSession('damaged')
  expect(current('damaged')?.sessionLoadError).toBeUndefined()
  expect(texts('damaged')).toEqual(['part 0'])
})

test('the next window shows that a message was never answered', async () => {
  localStorage.setItem('qem.text.v1.closed.failure.unanswered', 'Connection lost')
  await sessionApi.loadSession('unanswered')
  expect(current('unanswered')).toMatchObject({ submitError: 'Connection lost', chatState: 'idle' })
})

test('the error of a failed turn is still shown after a reload', async () => {
  const stop = keepFailures()
  chatStore.setSubmitError('failed', 'Out of memory')
  chatStore.deleteSnapshot('failed')
  await sessionApi.loadSession('failed')
  expect(current('failed')?.submitError).toBe('Out of memory')
  chatStore.startPromptAttempt('failed', 'another try')
  chatStore.deleteSnapshot('failed')
  await sessionApi.loadSession('failed')
  expect(current('failed')?.submitError).toBeUndefined()
  stop()
})

test('a conversation stays readable when its backend ends, even during a load', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['session/load'] = replay(2)
  await sessionApi.loadSession('left')
  backend.answers['session/load'] = () => {
    throw new Error('ACP connection closed')
  }
  await sessionApi.restoreSession('left')
  expect(texts('left')).toEqual(['part 0', 'part 1'])

  backend.received.length = 0
  windowBackend.set({ hasStopped: true })
  await sessionApi.restoreSession('left')
  expect([texts('left')?.length, backend.received]).toEqual([2, []])
})

test('a load that loses its connection goes on with the next one, instead of failing', async () => {
  backend.hold('session/load')
  const stopLoading = keepLoaded('flapping')
  await vi.waitFor(() => expect(backend.paramsOf('session/load')).toHaveLength(1))
  const states = new Set<unknown>()
  const stop = chatStoreGlobal.subscribeAll((_id, { chatState, messages, sessionLoadError }) =>
    states.add([chatState, messages.length, sessionLoadError].join()),
  )
  const next = createTestBackend()
  next.answers['session/load'] = replay(2, next)
  stream = next.stream
  reconnectAcpNow()
  await vi.waitFor(() => expect(texts('flapping')).toHaveLength(2))
  expect([...states]).toEqual([`${ChatState.LoadingConversation},0,`, `${ChatState.Idle},2,`])
  stop()
  stopLoading()
})
