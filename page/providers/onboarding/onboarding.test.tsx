/*
 * Runs the whole onboarding through OnboardingGuard against a fake backend, from the first check
 * to the application. Each test prepares the backend's answers, opens a window and then acts as a
 * user would, by roles and visible texts. What was saved is read from the config object that
 * `serveModels` returns or from the requests that the backend recorded. The last test covers
 * sorting and search without rendering.
 */
import { act, cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type BackendStatus, backendStoppedMessage } from '../../../bridge/records/backend'
import type { WindowConfig } from '../../../bridge/windowConfig'
import { reconnectAcpNow } from '../../core/acp/connection'
import { toProviderRecord } from '../../core/providers/providerRecord'
import { createTestBackend } from '../../core/testBackend'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import { renderWithModels, serveModels, stubHost, testProvider } from '../testProviders'
import { OnboardingGuard } from './OnboardingGuard'
import { matchesSearch, toProviderOptions } from './providerOptions'

const backend = createTestBackend()
// Vitest moves this call above the imports. That works because `backend` is read only when a
// stream is opened, by which time it has been assigned.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`

const local: BackendStatus = { mode: 'local', url: null, kind: 'ok', message: null }
/**
 * Spreads the local status, so a test case changes just the kind and the message.
 */
const external: BackendStatus = { ...local, mode: 'external', url: 'https://hox.example' }

/**
 * Without arguments this is a window with a healthy local backend, opened at /sessions. The host
 * is stubbed before rendering, because the guard starts its check on mount.
 */
function openWindow({
  config,
  status = local,
  path = '/sessions',
}: {
  config?: WindowConfig
  status?: BackendStatus
  path?: string
} = {}) {
  stubHost(config)
  Object.assign(hostBridge, { getBackendStatus: async () => status })
  renderWithModels(
    <MemoryRouter initialEntries={[path]}>
      <OnboardingGuard>
        <Application />
      </OnboardingGuard>
    </MemoryRouter>,
  )
}

/**
 * Stands in for the real application. Its text shows both the model in use and the route, so "null
 * at /sessions" means that the guard let the user through without a model.
 */
function Application() {
  const { currentModel } = useModelAndProvider()
  return `${currentModel} at ${useLocation().pathname}`
}

beforeEach(() => {
  // Keeps expected errors out of the output while still recording them; the test of the retries
  // counts these calls. The reset drops those of earlier tests.
  vi.spyOn(console, 'error').mockReset().mockReturnValue()
})
afterEach(() => {
  cleanup()
  // Also covers a test that fails before it has restored the timers itself.
  vi.useRealTimers()
})

// A stored provider is enough by itself. With nothing stored, the window's defaults count only as
// a pair: provider and model together open the application, while a provider alone leads to the
// welcome screen.
test.each([
  ['a provider, even without a model', { providerId: 'ollama' }, {}, 'null at /sessions'],
  [
    "the window's own defaults",
    {},
    { QEM_DEFAULT_PROVIDER: 'openai', QEM_DEFAULT_MODEL: 'gpt' },
    'gpt at /sessions',
  ],
  ["half of the window's defaults", {}, { QEM_DEFAULT_PROVIDER: 'openai' }, 'Welcome to qem'],
])('with %s', async (_case, stored, config, shown) => {
  serveModels(backend, [], stored)
  openWindow({ config })
  await screen.findByText(shown)
})

// Finishing onboarding goes to '/', except from '/pair', where a first message may be waiting.
test.each([
  ['/sessions', '/'],
  ['/pair', '/pair'],
])('a chosen provider is used for new chats, and %s leads to %s', async (path, end) => {
  const entry = testProvider('copilot', {
    providerName: 'Copilot',
    defaultModel: 'gpt',
    // As a provider that the user has added, before resetting the choice.
    visibleInSetup: false,
  })
  const config = serveModels(backend, [entry], {})
  // With no fields to fill in, the form can be submitted right away.
  backend.answers[wire('providers/config/read')] = () => ({ fields: [] })
  backend.answers[wire('providers/config/save')] = () => ({
    status: { providerId: 'copilot', isConfigured: true },
    refresh: { started: [] },
  })
  openWindow({ path })
  await userEvent.click(await screen.findByRole('button', { name: 'Connect to a Provider' }))
  // The list takes the focus when it appears, so typing needs no click. The space in "co pilot"
  // still finds Copilot.
  await userEvent.keyboard('co pilot{Enter}')
  await userEvent.click(await screen.findByRole('button', { name: 'Continue' }))
  await screen.findByText('Connected to Copilot')
  // Nothing is stored yet, so the box starts ticked and this click unticks it.
  await userEvent.click(screen.getByRole('checkbox', { name: 'Share anonymous usage data' }))
  await userEvent.click(screen.getByRole('button', { name: 'Get Started' }))
  await screen.findByText(`gpt at ${end}`)
  expect(config.QEM_TELEMETRY_ENABLED).toBe(false)
})

test('someone who refused to share usage data still refuses after a reset', async () => {
  const config = serveModels(backend, [testProvider('openai')], {})
  // The checkbox is left alone in this test, so the saved value can only come from this earlier
  // refusal.
  config.QEM_TELEMETRY_ENABLED = false
  await connectTo('openai')
  await screen.findByText('Connected to OPENAI')
  await userEvent.click(screen.getByRole('button', { name: 'Get Started' }))
  await screen.findByText(/ at /)
  expect(config.QEM_TELEMETRY_ENABLED).toBe(false)
})

/** Opens the window, chooses a provider and saves its form. */
async function connectTo(providerId: string) {
  backend.answers[wire('providers/config/read')] = () => ({ fields: [] })
  backend.answers[wire('providers/config/save')] = () => ({
    status: { providerId, isConfigured: true },
    refresh: { started: [providerId] },
  })
  openWindow()
  await userEvent.click(await screen.findByRole('button', { name: 'Connect to a Provider' }))
  await userEvent.keyboard(`${providerId}{Enter}`)
  // Returns right after the click, without waiting for the outcome, since some tests expect an
  // error or a slow check here.
  await userEvent.click(await screen.findByRole('button', { name: 'Continue' }))
}

test('a key that the provider rejects can be corrected', async () => {
  const refused = testProvider('openai', { lastRefreshError: 'HTTP 401: Incorrect API key' })
  const config = serveModels(backend, [refused], {})
  await connectTo('openai')
  await screen.findByText('HTTP 401: Incorrect API key')
  // The refused key must not have made this provider the default.
  expect(config).toEqual({})

  // Not every refresh error means a bad key: this one is accepted. The form is still there, so
  // "Continue" can be pressed again.
  refused.lastRefreshError = 'This provider has no list of models'
  await userEvent.click(screen.getByRole('button', { name: 'Continue' }))
  await screen.findByText('Connected to OPENAI')
})

// The check of the first provider is still polling when the second is chosen. Its late success
// must not make it the default.
test('a slow provider is not connected once the user has chosen another one', async () => {
  const slow = testProvider('slow', { refreshing: true })
  serveModels(backend, [slow, testProvider('other')], {})
  await connectTo('slow')
  await userEvent.type(screen.getByRole('combobox'), 'other{Enter}')
  slow.refreshing = false
  const asked = () => backend.paramsOf(wire('providers/list')).length
  // Counted after `refreshing` was turned off, so the next request for the list is sure to see a
  // finished provider.
  const before = asked()
  await waitFor(() => expect(asked()).toBeGreaterThan(before))
  // Gives the old check time to go on after that answer. Without the pause, the test could pass
  // before a wrong save had happened.
  await new Promise((resolve) => setTimeout(resolve, 50))
  screen.getByRole('region', { name: 'OTHER' })
  // No default was saved for either provider: the first was left, and the second has only been
  // selected.
  expect(backend.paramsOf(wire('defaults/save'))).toEqual([])
})

test('a custom provider can be chosen after its slow check was cancelled', async () => {
  const providers = [testProvider('other')]
  serveModels(backend, providers, {})
  backend.answers[wire('providers/custom/create')] = () => {
    // Stays in the refreshing state for the whole test, so the check can't end before the dialog
    // is cancelled.
    providers.push(testProvider('mine', { visibleInSetup: false, refreshing: true }))
    const status = { providerId: 'mine', isConfigured: true }
    return { providerId: 'mine', status, refresh: { started: ['mine'] } }
  }
  openWindow()
  await userEvent.click(await screen.findByRole('button', { name: 'Connect to a Provider' }))
  await userEvent.click(screen.getByRole('button', { name: 'Add a custom provider' }))
  await userEvent.click(screen.getByRole('button', { name: /Configure manually/ }))
  await userEvent.type(screen.getByLabelText(/^Display Name/), 'Mine')
  await userEvent.type(screen.getByLabelText(/^API URL/), 'http://localhost:1')
  await userEvent.type(screen.getByLabelText(/^Available Models/), 'm1{Enter}')
  // A second entry proves that the request to create the provider has arrived, so the cancel below
  // comes after that and not before.
  await waitFor(() => expect(providers).toHaveLength(2))
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  await userEvent.type(screen.getByRole('combobox'), 'mine')
  await screen.findByRole('option', { name: 'MINE' })
})

// The number is how often the check must run: 4 times where waiting may help, once for a rejected
// token. The empty message of the unreachable backend falls back to the general description, while
// "HTTP 401" replaces it.
test.each([
  ['local', local, 4, 'Unable to connect to Qem server', 'The server may be starting up'],
  [
    'unreachable',
    { ...external, kind: 'unreachable', message: '' },
    4,
    'Unable to connect to the HOX backend',
    'The HOX site rejected this connection.',
  ],
  [
    'refusing the secret',
    { ...external, kind: 'unauthorized', message: 'HTTP 401' },
    1,
    'HOX access token expired',
    'HTTP 401',
  ],
] as const)('a backend that is %s', async (_case, status, tries, title, description) => {
  serveModels(backend, [], {})
  backend.answers[wire('defaults/read')] = () => {
    throw new Error('Nobody is there')
  }
  // Four tries have three pauses of 1000 ms between them, which would be 3 seconds of real
  // waiting.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  openWindow({ status })
  // Moves on in steps of 100 ms until the title appears, so the same loop serves one try and four.
  // `act` lets React render after each step.
  while (!screen.queryByText(title)) await act(() => vi.advanceTimersByTimeAsync(100))
  // The clicks below rely on real timers.
  vi.useRealTimers()
  screen.getByText(description, { exact: false })
  // Other errors may be logged too, so only those of the check are counted.
  const attempts = vi
    .mocked(console.error)
    .mock.calls.filter(([text]) => String(text).startsWith('Error checking provider'))
  expect(attempts).toHaveLength(tries)

  // The buttons for external backends don't exist for a local one.
  if (status === local) return
  await userEvent.click(screen.getByRole('button', { name: 'Sign in to HOX again' }))
  // The check has failed, yet the settings open, because the guard lets this route through for an
  // external backend.
  await screen.findByText('null at /settings')
})

test('a window whose backend has stopped says so at once and offers a new window', async () => {
  stubHost()
  const replaceWindow = vi.fn(async () => true)
  // Asking for the address fails with the message that marks a stopped backend, and
  // `reconnectAcpNow` below makes the window connect anew.
  const getAcpUrl = async () => {
    throw new Error(backendStoppedMessage)
  }
  Object.assign(hostBridge, { getAcpUrl, getBackendStatus: async () => local, replaceWindow })
  reconnectAcpNow()
  renderWithModels(
    <MemoryRouter initialEntries={['/pair?resumeSessionId=s1']}>
      <OnboardingGuard>
        <Application />
      </OnboardingGuard>
    </MemoryRouter>,
  )
  // This query waits one second by default, less than the three pauses of a full round of retries,
  // so it shows that the check gave up early.
  await screen.findByText(/^Qem no longer responds in this window/)
  await userEvent.click(screen.getByRole('button', { name: 'Open in new window' }))
  // The new window gets the session from the query string and the view from the path, so the user
  // continues in the same place.
  expect(replaceWindow).toHaveBeenCalledWith({ resumeSessionId: 's1', viewType: 'pair' })
})

test('preferred providers come first, and a search ignores how names are spelled', () => {
  const options = toProviderOptions(
    [
      testProvider('zeta', { providerName: 'Zeta' }),
      testProvider('open_ai', { providerName: 'Open AI', providerType: 'Preferred' }),
      testProvider('alpha', { providerName: 'Alpha' }),
    ].map(toProviderRecord),
  )
  // "Open AI" leads because it is preferred; the others follow by name, although Zeta was passed
  // first.
  expect(options.map(({ label }) => label)).toEqual(['Open AI', 'Alpha', 'Zeta'])
  const found = (query: string) => options.filter((option) => matchesSearch(option, query)).length
  // The first three spellings each find only "Open AI", whatever their case, spaces or hyphens.
  // "ta" matches inside "Zeta", and "x" matches nothing.
  expect(['openai', 'OPEN ai', 'open-a', 'ta', 'x'].map(found)).toEqual([1, 1, 1, 1, 0])
})
