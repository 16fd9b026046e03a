import { cleanup, render, screen, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../../core/testBackend'
import { OnboardingCard } from './OnboardingCard'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

beforeEach(() => localStorage.clear())
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/** Renders the card for a user who has completed the given steps. */
function openWindow(done: { model?: boolean; account?: boolean; watch?: boolean }) {
  backend.answers['_qem/unstable/defaults/read'] = () => ({ providerId: done.model ? 'p' : ' ' })
  const settings: Record<string, unknown> = {
    enableAqoWatch: done.watch === true,
    externalQemd: { enabled: true, url: 'https://site', secret: done.account ? 's' : '' },
  }
  vi.stubGlobal('hostBridge', {
    getAcpUrl: async () => 'ws://127.0.0.1:1/acp',
    getSetting: async (key: string) => settings[key],
    onSettingsChanged: () => () => {},
    aqoGetStatus: async () => ({ loggedIn: false }),
    onAqoSessionEvent() {},
    offAqoSessionEvent() {},
  })
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <OnboardingCard onStart={() => {}} />
      </MemoryRouter>
    </IntlProvider>,
  )
}

const isDone = (step: string) =>
  !screen.getByTestId(`onboarding-step-${step}`).textContent?.match(/^\d/)

test('shows the remaining steps until the user dismisses the card', async () => {
  openWindow({ model: true, account: true })
  await screen.findByText('Get started')
  await waitFor(() => expect(isDone('account')).toBe(true))
  expect(['connect-model', 'start-using', 'watch'].map(isDone)).toEqual([true, false, false])
  screen.getByRole('button', { name: 'Dismiss' }).click()
  await waitFor(() => expect(screen.queryByText('Get started')).toBeNull())
})

test('stays hidden once the setup was complete', async () => {
  openWindow({ model: true, watch: true })
  await waitFor(() => expect(localStorage.length).toBe(1))
  cleanup()
  openWindow({})
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(screen.queryByText('Get started')).toBeNull()
})
