/*
 * Renders `ToolsHub` with a mocked configuration and a stubbed host bridge, then checks when the
 * sign-in row shows and which links appear. Each test goes through `show`, which sets the sign-in
 * answer.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'

/**
 * The mock below hands out this same array, so tests change it in place instead of replacing it.
 */
const extensionsList: { name: string; enabled: boolean }[] = []
vi.mock('../../core/config/ConfigProvider', () => ({ useConfig: () => ({ extensionsList }) }))
afterEach(cleanup)

const signInRow = () => screen.queryByTestId('tools-hub-aqo-cta')

async function show(aqoGetStatus: () => Promise<object>) {
  // The sign-in stays known to a window for good.
  vi.resetModules()
  // Imported after the reset, so that the component and its modules are evaluated afresh. A static
  // import would keep the state of the first test.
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

test('the sign-in button is shown until the status is known', async () => {
  // A promise that never settles keeps the status unknown.
  await show(() => new Promise(() => {}))
  expect(signInRow()).not.toBeNull()
})

test.each([
  [true, true],
  [false, false],
])('links with apps enabled: %s and signed in: %s', async (hasApps, loggedIn) => {
  // Inserts the entry in the first case and replaces it in the second, so the array never holds
  // more than one.
  extensionsList.splice(0, 1, { name: 'apps', enabled: hasApps })
  await show(async () => ({ loggedIn }))
  // The status arrives asynchronously, so the row may still be there right after rendering.
  await waitFor(() => expect(signInRow() === null).toBe(loggedIn))
  // The sign-in button holds only an icon. Its empty text is filtered out below.
  const entries = screen.getAllByRole('button').map(({ textContent }) => textContent)
  expect(entries.filter(Boolean)).toEqual([
    'Skills',
    'Recipes',
    'Scheduler',
    ...(hasApps ? ['Apps'] : []),
    'Extensions',
  ])
})
