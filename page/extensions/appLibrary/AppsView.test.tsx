import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { act, cleanup, renderHook, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { McpAppRecord } from '../../../protocol/records/apps'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { currentChat } from '../../core/chat/currentChat'
import { listSessionsPage } from '../../core/session/sessionList'
import { createTestBackend } from '../../core/testBackend'
import { renderInWindow, stubHost } from '../testExtensions'
import { AppsView } from './AppsView'
import { useAppSession } from './useAppSession'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const listApps = '_qem/unstable/apps/list'
const app = (name: string, change: Partial<McpAppRecord> = {}) => ({
  name,
  uri: `ui://apps/${name}`,
  mcpServers: ['apps'],
  deletable: true,
  ...change,
})
const retired = app('chat', {
  description: 'Simple Chat UI',
  width: 400,
  height: 500,
  resizable: true,
  deletable: false,
})
const fail = () => {
  throw new RequestError(1, 'Internal error', 'The disk is full')
}
const shownApps = () => screen.getAllByRole('heading', { level: 2 }).map((name) => name.textContent)

beforeEach(() => {
  stubHost({ QEM_WORKING_DIR: '/work' })
  Object.assign(hostBridge, { closeApp: async () => {} })
  currentChat.set({ sessionId: 's' })
  backend.received.length = 0
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
})
afterEach(cleanup)

test('apps of the backend and the chat are merged, without those of other extensions', async () => {
  backend.answers[listApps] = ({ sessionId }) => ({
    apps: sessionId
      ? [app('new'), app('my-app', { description: 'Now with colours' })]
      : [app('my-app'), retired, app('clock', { mcpServers: ['time'] })],
  })
  renderInWindow(<AppsView />)
  await screen.findByText('Now with colours')
  expect(shownApps()).toEqual(['My App', 'Chat', 'New'])
  const chat = within(screen.getByRole('group', { name: 'Chat' }))
  expect(chat.getByRole('button', { name: 'Launch' })).toHaveProperty('disabled', true)
  expect(chat.queryByRole('button', { name: 'Delete app' })).toBeNull()
})

test("a stale list from before a deletion doesn't bring the app back", async () => {
  const apps = [app('one'), app('two')]
  backend.answers[listApps] = () => ({ apps: [...apps] })
  backend.answers['_qem/unstable/apps/delete'] = () => {
    apps.shift()
    return {}
  }
  renderInWindow(<AppsView />)
  await screen.findByRole('group', { name: 'Two' })

  const answer = backend.hold(listApps)
  const old = { apps: [...apps] }
  act(() => dispatchAppEvent(AppEvents.PLATFORM_EVENT, { extension: 'apps' }))
  await waitFor(() => expect(backend.paramsOf(listApps)).toHaveLength(3))
  backend.answers[listApps] = () => ({ apps: [...apps] })
  await userEvent.click(screen.getAllByRole('button', { name: 'Delete app' })[0] as Element)
  await userEvent.click(await screen.findByRole('button', { name: 'Yes' }))
  await waitFor(() => expect(shownApps()).toEqual(['Two']))
  await act(async () => answer(old))
  expect(shownApps()).toEqual(['Two'])
})

test('a failed list can be retried; failed actions show their error and keep the app', async () => {
  backend.answers[listApps] = fail
  currentChat.set({ sessionId: undefined })
  renderInWindow(<AppsView />)
  await screen.findByText('Error loading apps: The disk is full')
  backend.answers[listApps] = () => ({ apps: [app('one')] })
  await userEvent.click(screen.getByRole('button', { name: 'Retry' }))
  Object.assign(hostBridge, { launchApp: () => Promise.reject(new Error('No window')) })
  await userEvent.click(await screen.findByRole('button', { name: 'Launch' }))
  await screen.findByText('Error: No window')
  backend.answers['_qem/unstable/apps/delete'] = fail
  await userEvent.click(screen.getByRole('button', { name: 'Delete app' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Yes' }))
  await screen.findByText('Error: The disk is full')
  expect(shownApps()).toEqual(['One'])
})

test('a failed import into an empty library keeps the page, so that another file can be chosen', async () => {
  backend.answers[listApps] = () => ({ apps: [] })
  backend.answers['_qem/unstable/apps/import'] = fail
  renderInWindow(<AppsView />)
  await screen.findByText('No apps available')
  const field = document.querySelector<HTMLInputElement>('input[type=file]')
  if (field) await userEvent.upload(field, new File([], 'notes.html'))
  await screen.findByText('Error: The disk is full')
  screen.getByRole('button', { name: 'Import App' })
})

test("an app window's session isn't listed, and is deleted with the window, even if it is created after that", async () => {
  const { result } = renderHook(() => useAppSession('/work'))
  await waitFor(() => expect(result.current.sessionId).toBeDefined())
  const chat = { sessionId: 'chat', cwd: '/' }
  backend.answers['session/list'] = () => ({
    sessions: [{ ...chat, sessionId: result.current.sessionId }, chat],
  })
  expect((await listSessionsPage()).sessions).toMatchObject([{ id: 'chat' }])
  dispatchEvent(new Event('pagehide'))
  const deleted = () => backend.paramsOf('session/delete').map(({ sessionId }) => sessionId)
  await waitFor(() => expect(deleted()).toEqual([result.current.sessionId]))

  const create = backend.hold('session/new')
  renderHook(() => useAppSession('/work')).unmount()
  await waitFor(() => expect(backend.paramsOf('session/new')).toHaveLength(2))
  create({ sessionId: 'late' })
  await waitFor(() => expect(deleted()).toContain('late'))
})
