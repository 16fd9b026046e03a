import { cleanup, render, screen, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'

const extensionsList: { name: string; enabled: boolean }[] = []
vi.mock('../../core/config/ConfigProvider', () => ({ useConfig: () => ({ extensionsList }) }))
afterEach(cleanup)

const signInRow = () => screen.queryByTestId('tools-hub-aqo-cta')

async function show(aqoGetStatus: () => Promise<object>) {
  // The sign-in stays known to a window for good.
  vi.resetModules()
  const { ToolsHub } = await import('./ToolsHub')
  vi.stubGlobal('hostBridge', {
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
    aqoGetStatus,
  })
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <ToolsHub />
      </MemoryRouter>
    </IntlProvider>,
  )
}

test('until it is known whether the user is signed in, the way to sign in is there', async () => {
  await show(() => new Promise(() => {}))
  expect(signInRow()).not.toBeNull()
})

test.each([
  [true, true],
  [false, false],
])('with apps %s and the user signed in %s', async (hasApps, loggedIn) => {
  extensionsList.splice(0, 1, { name: 'apps', enabled: hasApps })
  await show(async () => ({ loggedIn }))
  await waitFor(() => expect(signInRow() === null).toBe(loggedIn))
  const entries = screen.getAllByRole('button').map(({ textContent }) => textContent)
  expect(entries.filter(Boolean)).toEqual([
    'Skills',
    'Recipes',
    'Scheduler',
    ...(hasApps ? ['Apps'] : []),
    'Extensions',
  ])
})
