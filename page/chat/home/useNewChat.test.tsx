import { act, cleanup, renderHook, screen, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { HashRouter, useLocation } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { useDrawnHome } from './untilHomeIsLeft'
import { useNewChat } from './useNewChat'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
vi.spyOn(console, 'error').mockReturnValue()

const extensionsList = ['files', 'web'].map((name) => ({
  type: 'builtin' as const,
  name,
  description: '',
  enabled: name === 'files',
  configKey: name,
}))
vi.mock('../../core/config/ConfigProvider', () => ({
  useConfig: () => ({
    // Without a reload, changes by other windows are missing.
    getExtensions: async (forceRefresh = false) => (forceRefresh ? extensionsList : []),
  }),
}))

beforeEach(() => {
  stubBridge()
  vi.stubGlobal('appConfig', { get: () => '/usual' })
  window.location.hash = '#/'
  backend.received.length = 0
  backend.answers['session/new'] = () => ({ sessionId: 's1' })
  backend.answers['_qem/unstable/config/extensions/list'] = () => ({
    extensions: extensionsList.map(({ enabled, configKey, ...extension }) => ({
      extension,
      enabled,
      configKey,
    })),
    warnings: [],
  })
})

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const wrapper = ({ children }: { children: ReactNode }) => (
  <IntlProvider locale="en">
    <Toasts />
    <HashRouter>{children}</HashRouter>
  </IntlProvider>
)
const openHome = () =>
  renderHook(() => ({ newChat: useNewChat(), location: useLocation() }), { wrapper }).result

const initialMessage = { msg: 'Hello', images: [] }

test('a chat uses the chosen folder and extensions, and the next one the defaults', async () => {
  const before = openHome()
  act(() => {
    before.current.newChat.setWorkingDir('/chosen')
    before.current.newChat.setExtensionDraft({ selectedNames: new Set(['web']) })
  })
  // Simulates a visit to another screen.
  cleanup()
  const home = openHome()
  await act(() => home.current.newChat.open({ initialMessage }))
  expect(home.current.location).toMatchObject({
    pathname: '/pair',
    search: '?resumeSessionId=s1',
  })
  act(() => {
    window.location.hash = '#/'
  })
  await act(() => home.current.newChat.open({ startLiveVoice: true }))
  expect(home.current.location.state).toMatchObject({ startLiveVoice: true })

  const created = backend.paramsOf('session/new')
  expect(created).toMatchObject([
    { cwd: '/chosen', _meta: { enabledExtensions: [{ name: 'web' }] } },
    { _meta: { enabledExtensions: [{ name: 'files' }] } },
  ])
})

test('returning home before the chat is shown allows opening another one', async () => {
  const { result } = renderHook(
    () => {
      useDrawnHome()
      return useNewChat()
    },
    { wrapper },
  )
  const opening = act(() => result.current.open({ initialMessage }))
  await waitFor(() => expect(window.location.hash).toContain('/pair'))
  window.location.hash = '#/'
  await opening
  expect(result.current.isCreating).toBe(false)
})

test('an error while creating a chat is shown, and the next attempt can succeed', async () => {
  backend.answers['session/new'] = () => {
    throw new Error('No such folder')
  }
  const home = openHome()
  expect(await act(() => home.current.newChat.open({ initialMessage }))).toBeUndefined()
  await screen.findByText("Couldn't start chat")
  expect(home.current.location.pathname).toBe('/')
  expect(home.current.newChat.isCreating).toBe(false)

  backend.answers['session/new'] = () => ({ sessionId: 's2' })
  expect(await act(() => home.current.newChat.open({ initialMessage }))).toBe('s2')
  await waitFor(() => expect(home.current.location.search).toBe('?resumeSessionId=s2'))
})
