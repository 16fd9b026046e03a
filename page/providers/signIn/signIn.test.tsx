/*
 * Tests signing in and checking adapters through the whole ProviderSetupCard, with a test backend
 * in place of the socket. Each test sets or holds the backend's answers, opens a card, acts as the
 * user and then looks at the screen, at the calls the backend received and at onConfigured. All
 * tests share one backend, so its state outlives a single test.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ProviderEntry } from '../../../protocol/records/providers'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { toProviderRecord } from '../../core/providers/providerRecord'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { ProviderSetupCard } from '../onboarding/ProviderSetupCard'
import { testKey, testProvider } from '../testProviders'

const backend = createTestBackend()
// Vitest moves this call above the imports. That works because the factory only returns a
// function, and `backend` is read when a stream is opened, not when the factory runs.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/providers/${path}`

// Only the list of received calls is emptied here. Handlers in backend.answers stay for later
// tests, so a test that depends on a certain answer has to set it itself.
beforeEach(() => {
  stubBridge()
  backend.received.length = 0
})
afterEach(cleanup)

function openCard(entry: ProviderEntry) {
  const onConfigured = vi.fn(async (_id: string) => {})
  const { unmount } = render(
    <IntlProvider locale="en">
      <ProviderSetupCard provider={toProviderRecord(entry)} onConfigured={onConfigured} />
    </IntlProvider>,
  )
  return { onConfigured, close: unmount }
}

/**
 * The deviceCodeFlow key makes SignInArea expect a code; without it, a code that arrives would
 * never be shown.
 */
const codeProvider = testProvider('copilot', {
  configKeys: [testKey('TOKEN', { oauthFlow: true, deviceCodeFlow: true })],
})
/**
 * act applies the state change before it returns, so a test can look for the code right away.
 */
const tellCode = (providerId: string, userCode: string) =>
  act(() =>
    dispatchAppEvent(AppEvents.DEVICE_CODE, {
      providerId,
      userCode,
      verificationUri: 'https://example.com/device',
      expiresIn: 900,
    }),
  )
/**
 * Serves as the answer to both saving the configuration and authenticating.
 */
const signedIn = {
  status: { providerId: 'copilot', isConfigured: true },
  refresh: { started: [] },
}
const startSignIn = () =>
  userEvent.click(screen.getByRole('button', { name: 'Sign in with COPILOT' }))

test('a code shows only during the sign-in with its own provider', async () => {
  // Holding the answer keeps the sign-in running while codes arrive.
  const answer = backend.hold(wire('config/authenticate'))
  const { onConfigured } = openCard(codeProvider)
  // This code has the right provider but comes before the click: it isn't shown while no sign-in
  // runs, and signIn clears it. The next one arrives in time but carries another provider's id.
  tellCode('copilot', 'TOO-EARLY')
  await startSignIn()
  tellCode('other', 'NOT-OURS')
  expect(screen.queryByText(/TOO-EARLY|NOT-OURS/)).toBeNull()
  tellCode('copilot', 'OUR-CODE')
  screen.getByText('OUR-CODE')
  screen.getByRole('link', { name: 'https://example.com/device' })

  // Keeps onConfigured pending, to show that the code goes as soon as the backend has answered,
  // while the button returns to its first label only after onConfigured has finished.
  let finish = () => {}
  onConfigured.mockReturnValue(
    new Promise((resolve) => {
      finish = resolve
    }),
  )
  answer(signedIn)
  await waitFor(() => expect(onConfigured).toHaveBeenCalledWith('copilot'))
  await waitFor(() => expect(screen.queryByText('OUR-CODE')).toBeNull())
  await act(async () => finish())
  screen.getByRole('button', { name: 'Sign in with COPILOT' })
})

test('settings that the sign-in needs are saved before it starts', async () => {
  const configKeys = [
    testKey('WORKSPACE_HOST', { required: true }),
    testKey('TOKEN', { oauthFlow: true }),
  ]
  // Nothing is stored yet, so the host has to be typed by the user.
  backend.answers[wire('config/read')] = () => ({ fields: [] })
  backend.answers[wire('config/save')] = () => signedIn
  backend.answers[wire('config/authenticate')] = () => signedIn
  const { onConfigured } = openCard(testProvider('copilot', { configKeys }))
  await userEvent.type(await screen.findByLabelText(/API Host/), 'https://work.example')
  await startSignIn()
  await waitFor(() => expect(onConfigured).toHaveBeenCalledWith('copilot'))
  // Calls that load the list are left out, so the last two entries must be the save followed by
  // the authentication. The reverse order would fail the comparison.
  const changes = backend.received.filter(([method]) => method !== wire('list'))
  expect(changes.slice(-2)).toEqual([
    [
      wire('config/save'),
      {
        providerId: 'copilot',
        fields: [{ key: 'WORKSPACE_HOST', value: 'https://work.example' }],
      },
    ],
    [wire('config/authenticate'), { providerId: 'copilot' }],
  ])
})

test('a failed sign-in shows an error, and one that was left has no effect', async () => {
  backend.answers[wire('config/authenticate')] = () => {
    throw new Error()
  }
  const { onConfigured, close } = openCard(codeProvider)
  await startSignIn()
  await screen.findByText(/^Setup failed: ./)

  // A second attempt on the same card, held open so that the card is closed before the answer
  // arrives.
  const answer = backend.hold(wire('config/authenticate'))
  await startSignIn()
  close()
  answer(signedIn)
  // Wait for a later answer on the same connection, so that the first one has arrived.
  backend.answers[wire('list')] = () => ({ entries: [] })
  // The empty list makes this card's check fail, and that error is the later answer to wait for.
  openCard(testProvider('adapter', { acp: true }))
  await screen.findByText('Unknown provider: adapter')
  // SignInArea calls onSignedIn even after unmounting, so this holds only if a component above it
  // drops the call.
  expect(onConfigured).not.toHaveBeenCalled()
})

// Each row gives the case's name, changes to the provider entry, the answer to the readiness
// check, the expected texts and whether the user can continue. An undefined answer means that the
// check must not be requested at all.
test.each([
  [
    'the adapter is missing',
    { available: false },
    undefined,
    ['ACP adapter not found', 'Install it'],
    false,
  ],
  [
    'the account is not ready',
    {},
    { ready: false, error: 'Not signed in' },
    ['ACP adapter found', 'Not signed in', 'Install it'],
    false,
  ],
  [
    'the account is ready, its models are old',
    { lastRefreshError: 'No route' },
    { ready: true },
    ['ACP adapter found', 'Connected successfully', 'No route'],
    true,
  ],
])('when %s', async (_case, change, readiness, texts, canContinue) => {
  const entry = testProvider('adapter', { acp: true, setupSteps: ['Install it'], ...change })
  backend.answers[wire('list')] = () => ({ entries: [entry] })
  backend.answers[wire('readiness/check')] = () => ({ providerId: 'adapter', ...readiness })
  backend.answers[wire('config/save')] = () => signedIn
  const { onConfigured } = openCard(entry)
  for (const text of texts) await screen.findByText(text)
  // A missing adapter ends the check early: the first row expects no readiness request, the other
  // two exactly one.
  expect(backend.paramsOf(wire('readiness/check'))).toHaveLength(readiness ? 1 : 0)

  const proceed = screen.queryByRole('button', { name: 'Continue' })
  expect(Boolean(proceed)).toBe(canContinue)
  // The first two rows end here, as they have no button to click.
  if (!proceed) return
  await userEvent.click(proceed)
  await waitFor(() => expect(onConfigured).toHaveBeenCalledWith('adapter'))
})

test('a failed check can be repeated', async () => {
  backend.answers[wire('list')] = () => ({ entries: [] })
  openCard(testProvider('adapter', { acp: true }))
  await screen.findByText('Unknown provider: adapter')
  // The failed check left connectionChecked false while the entry still counts as available, so
  // the panel asks for a check.
  screen.getByText('Check your account connection before continuing.')
  backend.answers[wire('list')] = () => ({ entries: [testProvider('adapter', { acp: true })] })
  backend.answers[wire('readiness/check')] = () => ({ providerId: 'adapter', ready: true })
  await userEvent.click(screen.getByRole('button', { name: 'Check again' }))
  await screen.findByText('Connected successfully')
  // Starting the new check removes the old error, because run first calls onError with undefined.
  expect(screen.queryByText('Unknown provider: adapter')).toBeNull()
})
