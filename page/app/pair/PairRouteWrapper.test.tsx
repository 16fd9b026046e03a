/*
 * Tests the pair route together with the real session list, queue and drafts, against a fake
 * backend. `Window` renders the routes in a memory router and hands its navigation, path and
 * sessions to the tests through module variables. A test navigates, may hold back the backend's
 * reply to act while a session is being created, and then checks the path, the requests sent and
 * where the message ended up.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter, Route, Routes, useLocation, useNavigate } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WindowConfig } from '../../../bridge/windowConfig'
import { getDraft, newChatDraft, setDraft } from '../../chat/composer/drafts'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { useActiveSessions } from '../useActiveSessions'
import { PairRouteWrapper } from './PairRouteWrapper'

const backend = createTestBackend()
// `vi.mock` is hoisted above the imports, before `backend` exists. That works because the stream
// is read only when `openSocketStream` is called.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
vi.mock('../../core/config/ConfigProvider', () => ({
  useConfig: () => ({
    getExtensions: async () => [{ type: 'builtin', name: 'memory', enabled: true }],
  }),
}))

/**
 * A copy of the standard answers, written back before each test to undo replaced ones. An answer
 * that a test adds under a new name is not removed by this.
 */
const usualAnswers = { ...backend.answers }
let config: WindowConfig

beforeEach(() => {
  Object.assign(backend.answers, usualAnswers)
  // Empties the existing array instead of replacing it, so that other references to it see it
  // empty too.
  backend.received.length = 0
  config = {}
  stubBridge()
  // Reads `config` at the time of the call, so a test can still assign a new configuration after
  // this setup.
  vi.stubGlobal('appConfig', { get: (key: keyof WindowConfig) => config[key] })
  // Drafts live outside the rendered tree, so the text that the failure test leaves behind would
  // reach the next test.
  setDraft(newChatDraft, '')
})

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/**
 * Written by `Window` on each render, so the tests read the latest values. They are unset until
 * `openWindow` has rendered.
 */
let sessions: ReturnType<typeof useActiveSessions>
let navigate: ReturnType<typeof useNavigate>
let rerender: () => void
let path: string

function Window() {
  const [, setTurn] = useState(0)
  const { pathname, search } = useLocation()
  rerender = () => setTurn((turn) => turn + 1)
  path = pathname + search
  navigate = useNavigate()
  sessions = useActiveSessions()
  return (
    <Routes>
      <Route path="pair" element={<PairRouteWrapper />} />
      <Route path="*" element={<p>Elsewhere</p>} />
    </Routes>
  )
}

const openWindow = (start: string) =>
  render(
    <IntlProvider locale="en">
      <Toasts />
      <MemoryRouter initialEntries={[start]}>
        <Window />
      </MemoryRouter>
    </IntlProvider>,
  )

/**
 * The contents of the messages queued for a session, in queue order.
 */
const waiting = (sessionId: string) =>
  chatQueueStore.getSnapshot(sessionId).messages.map(({ content }) => content)

const message = (msg: string) => ({ state: { initialMessage: { msg, images: [] } } })

// The recipe belongs to the window's first history entry only. The later navigation has another
// key, so it starts a plain session with the enabled extensions instead. `startPairSession`
// remembers sessions by key beyond the end of a test, and first entries share the key 'default',
// so another test that starts a session from its first entry would get this one.
test('a recipe opens one session, and later messages open plain ones', async () => {
  config = { recipeId: 'greeter' }
  Object.assign(stubBridge(), { hasAcceptedRecipeBefore: async () => true })
  const recipe = { version: '1.0.0', title: 'Greeter', description: '', prompt: 'Good morning' }
  const memory = { type: 'builtin', name: 'memory' }
  backend.answers['_qem/unstable/config/extensions/list'] = () => ({
    extensions: [{ extension: memory, enabled: true }],
  })
  backend.answers['_qem/unstable/recipes/list'] = () => ({
    recipes: [{ id: 'greeter', recipe, file_path: '/greeter.yaml', last_modified: '' }],
  })
  const create = backend.hold('session/new')
  openWindow('/pair?view=wide')
  await waitFor(() => expect(backend.paramsOf('session/new')).toHaveLength(1))
  // Renders again while the reply is still held back; this must not send a second `session/new`.
  act(() => rerender())
  await act(async () => create({ sessionId: 's1', _meta: { recipe } }))
  // The session id is added to the existing query, so `view=wide` survives. The later navigation
  // to a bare `/pair` has no such parameter to keep.
  await waitFor(() => expect(path).toBe('/pair?view=wide&resumeSessionId=s1'))
  expect(sessions).toEqual([{ sessionId: 's1' }])
  expect(waiting('s1')).toEqual(['Good morning'])

  backend.answers['session/new'] = () => ({ sessionId: 's2' })
  act(() => void navigate('/pair', message('Hello')))
  await waitFor(() => expect(path).toBe('/pair?resumeSessionId=s2'))
  expect(backend.paramsOf('session/new').map(({ _meta }) => _meta)).toEqual([
    { client: 'qem-desktop', recipeId: 'greeter' },
    { client: 'qem-desktop', enabledExtensions: [memory] },
  ])
})

test('a user who leaves while a chat is being created is not brought back to it', async () => {
  const create = backend.hold('session/new')
  openWindow('/')
  act(() => void navigate('/pair', message('Hello')))
  await waitFor(() => expect(backend.paramsOf('session/new')).toHaveLength(1))
  act(() => void navigate('/settings'))
  // The reply arrives after the route has gone. The session still joins the open ones, but the
  // path must stay on the settings.
  await act(async () => create({ sessionId: 's1' }))
  await waitFor(() => expect(sessions).toHaveLength(1))
  expect(path).toBe('/settings')
  // Going back shows the entry with its old key. The promise kept for that key has already
  // resolved, so the route moves on to `s1` without another request.
  act(() => void navigate(-1))
  await waitFor(() => expect(path).toBe('/pair?resumeSessionId=s1'))
  expect(backend.paramsOf('session/new')).toHaveLength(1)
})

// The failure takes three steps: the text goes into the draft for new chats, a toast reports the
// error, and the route goes home.
test('a message whose chat cannot be created waits in the text box of the home screen', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['session/new'] = () => {
    throw new Error('Out of order')
  }
  openWindow('/')
  act(() => void navigate('/pair', message('Hello')))
  await screen.findByText("Couldn't start chat")
  await waitFor(() => expect(path).toBe('/'))
  expect(getDraft(newChatDraft)).toBe('Hello')
})

test('a message for a chat that is already open is sent once, however often the route shows', async () => {
  openWindow('/')
  const { state } = message('Hello')
  act(() => void navigate('/pair?resumeSessionId=s7', { state }))
  // Once the message is queued, the route replaces its history entry with one that has no message.
  // Coming back to it below therefore finds nothing to send.
  await waitFor(() => expect(waiting('s7')).toEqual(['Hello']))
  act(() => void navigate('/settings'))
  act(() => void navigate(-1))
  await waitFor(() => expect(path).toBe('/pair?resumeSessionId=s7'))
  expect(waiting('s7')).toEqual(['Hello'])

  // With `noAutoSubmit` the text goes into the draft of `s7`, and the queue still holds just the
  // one earlier message.
  act(() => void navigate('/pair?resumeSessionId=s7', { state: { ...state, noAutoSubmit: true } }))
  await waitFor(() => expect(getDraft('s7')).toBe('Hello'))
  expect(waiting('s7')).toEqual(['Hello'])
})

test('showing an open chat makes it the newest, so that others are closed before it', async () => {
  openWindow('/pair?resumeSessionId=s1')
  act(() => void navigate('/pair?resumeSessionId=s2'))
  await waitFor(() => expect(sessions.at(-1)).toEqual({ sessionId: 's2' }))
  // The order goes from s1, s2 to s2, s1: a chat that is shown again moves to the end, which is
  // the newest place.
  act(() => void navigate('/pair?resumeSessionId=s1'))
  await waitFor(() => expect(sessions.at(-1)).toEqual({ sessionId: 's1' }))
})
