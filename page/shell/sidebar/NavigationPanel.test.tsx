import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chatStore } from '../../core/chat/store'
import { toSessionListItem } from '../../core/session/sessionList'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { bellRequest } from '../notifications/bellRequest'
import { NavigationPanel } from './NavigationPanel'
import { NavigationProvider, useNavigationContext } from './NavigationProvider'

const drawn: string[] = []
vi.mock('./inlineEdit/InlineEditText', () => ({
  InlineEditText({ value, onClick }: { value: string; onClick: () => void }) {
    drawn.push(value)
    return (
      <button type="button" onClick={onClick}>
        {value}
      </button>
    )
  },
}))
vi.mock('../../core/session/sessionList', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  listRecentSessions: async () =>
    ['One', 'Two', 'Three', 'Garden'].map((title) =>
      toSessionListItem({ sessionId: title, cwd: title === 'Garden' ? '/home' : '/work', title }),
    ),
}))

const idle = () => {}

function open(loggedIn: boolean) {
  vi.stubGlobal('hostBridge', {
    on: idle,
    off: idle,
    getSetting: async () => undefined,
    onSettingsChanged: () => idle,
    onAqoSessionEvent: idle,
    offAqoSessionEvent: idle,
    aqoGetUnread: async () => 0,
    aqoGetNotifications: async () => ({ notifications: [] }),
    aqoGetStatus: async () => ({ loggedIn }),
    setAqoBadge: async () => ({ ok: true }),
    aqoSessionApiCall: async () => ({ status: 200, body: '{"ok":true,"data":{}}' }),
  })
  const Place = () => {
    const { pathname, search } = useLocation()
    return <output>{pathname + search}</output>
  }
  const Toggle = () => {
    const { isNavExpanded, setIsNavExpanded } = useNavigationContext()
    return (
      <button type="button" onClick={() => setIsNavExpanded(!isNavExpanded)}>
        Toggle
      </button>
    )
  }
  const Panel = () => {
    const [isCovered, setIsCovered] = useState(false)
    return (
      <>
        <button type="button" onClick={() => setIsCovered(!isCovered)}>
          Cover
        </button>
        <NavigationPanel isCovered={isCovered} />
      </>
    )
  }
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <NavigationProvider>
          <Place />
          <Toggle />
          {/* biome-ignore lint/a11y/noAutofocus: as the text box of a new window */}
          <input autoFocus aria-label="Text box" />
          <Panel />
        </NavigationProvider>
      </MemoryRouter>
    </IntlProvider>,
  )
}

beforeEach(() => {
  window.innerWidth = 1000
  drawn.length = 0
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/** Adds a chat that is loaded but not on screen. */
const load = (sessionId: string) =>
  act(() => chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/' }, {})))
const start = (sessionId: string) => act(() => chatStore.startPromptAttempt(sessionId, 'turn'))
const finish = (sessionId: string) =>
  act(() => chatStore.finishPromptAttemptIfCurrent(sessionId, 'turn', 'end_turn'))

test('typing in the search or activity in one session renders no other row again', async () => {
  open(true)
  await screen.findByText('Three')
  const search = await screen.findByRole('textbox', { name: 'Search chats or project groups' })
  load('One')
  drawn.length = 0
  await userEvent.type(search, 'o')
  expect(screen.queryByText('Three')).toBeNull()
  start('One')
  act(() => chatStore.setMessages('One', []))
  expect(drawn).toEqual(['One'])
})

test('a session that answered in the background is marked until it is opened', async () => {
  open(false)
  await userEvent.click(await screen.findByText('One'))
  expect(screen.getByText('/pair?resumeSessionId=One')).toBeTruthy()
  for (const sessionId of ['One', 'Two']) {
    load(sessionId)
    start(sessionId)
    finish(sessionId)
  }
  expect(screen.getAllByRole('img', { name: 'Has new activity' })).toHaveLength(1)
  await userEvent.click(screen.getByText('Two'))
  expect(screen.queryByRole('img', { name: 'Has new activity' })).toBeNull()
})

test('lists and marks are up to date as soon as the sidebar is uncovered', async () => {
  open(false)
  await screen.findByText('One')
  load('Two')
  start('Two')
  await userEvent.click(screen.getByText('Cover'))
  expect(screen.queryByText('One')).toBeNull()
  finish('Two')
  fireEvent.click(screen.getByText('Cover'))
  expect(screen.getByText('One')).toBeTruthy()
  expect(screen.getAllByRole('img', { name: 'Has new activity' })).toHaveLength(1)
})

test('a closed group stays closed, except during a search', async () => {
  open(true)
  await userEvent.click(await screen.findByText('home'))
  const garden = () => screen.queryByText('Garden')
  const search = screen.getByRole('textbox', { name: 'Search chats or project groups' })
  await userEvent.type(search, 'gardens')
  await userEvent.type(search, '{Backspace}')
  expect(garden()).toBeTruthy()
  await userEvent.click(screen.getByText('home'))
  expect(garden()).toBeNull()
  await userEvent.type(search, '{Escape}')
  expect(garden()).toBeNull()

  await userEvent.click(screen.getByText('Toggle'))
  fireEvent.animationEnd(screen.getByRole('navigation', { hidden: true }))
  await userEvent.click(screen.getByText('Toggle'))
  expect(screen.getByText('One')).toBeTruthy()
  expect(garden()).toBeNull()
})

test('without a sign-in, a hint leads to the account settings', async () => {
  open(false)
  await userEvent.click(await screen.findByTestId('nav-aqo-signin-hint'))
  expect(screen.getByText('/settings?section=aqo')).toBeTruthy()
})

test('an opened sidebar takes the focus, but not in a new window', async () => {
  open(false)
  await screen.findByText('One')
  await act(() => new Promise(requestAnimationFrame))
  const box = screen.getByRole('textbox', { name: 'Text box' })
  expect(document.activeElement).toBe(box)

  // The sidebar also comes with a screen that takes the focus only later.
  box.blur()
  fireEvent.click(screen.getByText('Cover'))
  fireEvent.click(screen.getByText('Cover'))
  await screen.findByText('One')
  await act(() => new Promise(requestAnimationFrame))
  expect(document.activeElement).toBe(document.body)

  const toggle = screen.getByText('Toggle')
  await userEvent.click(toggle)
  fireEvent.animationEnd(screen.getByRole('navigation', { hidden: true }))
  expect(screen.queryByText('One')).toBeNull()
  await userEvent.click(toggle)
  await act(() => new Promise(requestAnimationFrame))
  expect(document.activeElement).toBe(screen.getByRole('navigation'))
})

test('clicking a desktop notification opens the sidebar and its notifications', async () => {
  // The click may also have opened the window, so it can precede the bell.
  bellRequest.set({ isWanted: true })
  open(true)
  await screen.findByText('No notifications yet')
  await userEvent.keyboard('{Escape}')
  expect(screen.queryByText('No notifications yet')).toBeNull()

  await userEvent.click(screen.getByText('Toggle'))
  fireEvent.animationEnd(screen.getByRole('navigation', { hidden: true }))
  expect(screen.queryByTestId('aqo-notification-bell-button')).toBeNull()

  act(() => bellRequest.set({ isWanted: true }))
  for (let frame = 0; frame < 3; frame++) await act(() => new Promise(requestAnimationFrame))
  expect(screen.getByText('No notifications yet')).toBeTruthy()
})
