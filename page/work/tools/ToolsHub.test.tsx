import { cleanup, render, screen, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { ToolsHub } from './ToolsHub'

const extensionsList: { name: string; enabled: boolean }[] = []
vi.mock('../../core/config/ConfigProvider', () => ({ useConfig: () => ({ extensionsList }) }))
afterEach(cleanup)

test.each([
  [true, true],
  [false, false],
])('with apps %s and the user signed in %s', async (hasApps, loggedIn) => {
  extensionsList.splice(0, 1, { name: 'apps', enabled: hasApps })
  vi.stubGlobal('hostBridge', {
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
    aqoGetStatus: async () => ({ loggedIn }),
  })
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <ToolsHub />
      </MemoryRouter>
    </IntlProvider>,
  )
  // Until the status is known, the row is there.
  expect(screen.queryByTestId('tools-hub-aqo-cta')).not.toBeNull()
  await waitFor(() => expect(screen.queryByTestId('tools-hub-aqo-cta') === null).toBe(loggedIn))
  const entries = screen.getAllByRole('button').map(({ textContent }) => textContent)
  expect(entries.filter(Boolean)).toEqual([
    'Skills',
    'Recipes',
    'Scheduler',
    ...(hasApps ? ['Apps'] : []),
    'Extensions',
  ])
})
