/*
 * Tests the settings cards through their visible fields, buttons and dialogs, with a test backend
 * in place of the socket and a stubbed host. Each test prepares the configuration or the answers
 * of single backend methods, renders one card and acts as a user would. Results are checked on the
 * screen, in the shared config object or in the recorded calls.
 */
import { act, cleanup, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { createTestBackend } from '../../core/testBackend'
import { renderWithModels, serveModels, stubHost } from '../../providers/testProviders'
import { Toasts } from '../../ui/toasts/Toasts'
import { AuthSettings } from './AuthSettings'
import { AgentLoopSettings } from './agentLoop/AgentLoopSettings'
import { ConfigSettings } from './configuration/ConfigSettings'
import { IconSwitches } from './IconSwitches'

const backend = createTestBackend()
// Vitest hoists this call above the imports, so the factory must not read "backend" itself. It
// does so only inside openSocketStream, which runs later, when the constant exists.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`
/**
 * Used as a backend answer to make a request fail.
 */
const fail = () => {
  throw new Error('Out of order')
}

let config: Record<string, unknown>

beforeEach(() => {
  stubHost()
  vi.spyOn(console, 'error').mockReturnValue()
  // The returned record is what the backend serves and changes: tests fill it before rendering and
  // read saved values from it. The provider "openai" becomes the current one, which the warning in
  // the delete dialog depends on.
  config = serveModels(backend, [], { providerId: 'openai', modelId: 'gpt' })
})
afterEach(cleanup)

/**
 * Waits for the field to appear and looks it up afresh on each use, so no test holds on to an
 * element from before a render.
 */
const field = (name: string) =>
  screen.findByLabelText<HTMLInputElement>(name, { selector: 'input' })

test('a saved value keeps its type, and unsaved text in other fields stays', async () => {
  Object.assign(config, { QEM_PROVIDER: 'openai', QEM_TOOLSHIM: false, QEM_TEMPERATURE: 0.5 })
  // Of these four only OPENAI_HOST is expected among the labels below; the host of another
  // provider, the token and the list get no text box.
  Object.assign(config, { OPENAI_HOST: 'https://x', GROQ_HOST: 'y', A_TOKEN: 'z', LIST: [1] })
  renderWithModels(<ConfigSettings />)
  await userEvent.click(screen.getByRole('button', { name: 'Edit Configuration' }))
  await field('Tool Shim')
  const labels = screen
    .getAllByRole('textbox')
    .map(({ id }) => document.querySelector(`[for="${id}"]`))
  expect(labels.map((label) => label?.textContent)).toEqual([
    'Provider',
    'Tool Shim',
    'Temperature',
    'OpenAI Host',
  ])
  expect((await field('Tool Shim')).value).toBe('false')

  // Typed without Enter, so it stays unsaved while two other fields are saved; the last line
  // checks that it survived.
  await userEvent.type(await field('OpenAI Host'), '/v2')
  await userEvent.clear(await field('Tool Shim'))
  // The old value was a boolean, so the text "True" must be stored as true and not as a string.
  await userEvent.type(await field('Tool Shim'), 'True{Enter}')
  await waitFor(() => expect(config.QEM_TOOLSHIM).toBe(true))
  await userEvent.clear(await field('Temperature'))
  // "warm" can't be read as a number, so here the text itself is stored although the old value was
  // 0.5.
  await userEvent.type(await field('Temperature'), 'warm{Enter}')
  await waitFor(() => expect(config.QEM_TEMPERATURE).toBe('warm'))
  expect((await field('OpenAI Host')).value).toBe('https://x/v2')
})

test('an emptied number field returns to the default; untouched fields save nothing', async () => {
  Object.assign(config, { QEM_TOOL_CALL_CUTOFF: 10, QEM_TOOL_PAIR_SUMMARIZATION: true })
  config.QEM_MAX_TURNS = 50
  renderWithModels(<AgentLoopSettings />)
  // Waiting for 10 makes sure the stored values have arrived before the fields are emptied.
  await waitFor(async () => expect((await field('Cutoff')).value).toBe('10'))
  await userEvent.clear(await field('Turns'))
  await userEvent.clear(await field('Cutoff'))
  // Tabbing takes the focus out of the emptied field and on through the next elements, so that
  // fields nobody edited are left as well.
  for (let fields = 0; fields < 4; fields++) await userEvent.tab()
  // Both emptied keys are gone from the configuration, and the absence of upsert calls shows that
  // leaving an untouched field writes nothing.
  await waitFor(() => expect(config).toEqual({ QEM_TOOL_PAIR_SUMMARIZATION: true }))
  expect(backend.paramsOf(wire('config/upsert'))).toEqual([])
  expect((await field('Turns')).value).toBe('1000')
})

const credential = {
  id: 'key',
  provider: 'openai',
  providerDisplayName: 'OpenAI',
  name: 'OPENAI_API_KEY',
  storage: 'secret_store',
  status: 'valid',
  configured: true,
  hasSecret: true,
  canDelete: true,
  canConfigure: false,
}

test('a new sign-in shows the code that the provider asks for until it has finished', async () => {
  const signIn = { canConfigure: true, configureProvider: 'openai', expiresAt: 'soon' }
  backend.answers[wire('providers/secrets/list')] = () => ({
    secrets: [{ ...credential, ...signIn }],
  })
  // Keeps the sign-in request open until endSignIn is called, so the code can be observed while
  // the sign-in is running.
  const endSignIn = backend.hold(wire('providers/config/authenticate'))
  renderWithModels(<AuthSettings />)
  await userEvent.click(await screen.findByRole('button', { name: 'Reauthorize' }))
  const code = { userCode: 'QEM-2468', verificationUri: 'https://example.com/device' }
  act(() =>
    dispatchAppEvent(AppEvents.DEVICE_CODE, { providerId: 'openai', expiresIn: 9, ...code }),
  )
  screen.getByText('QEM-2468')
  expect(screen.queryByText(/^Expires/)).toBeNull()
  endSignIn({ status: { providerId: 'openai', isConfigured: true }, refresh: { started: [] } })
  await waitFor(() => expect(screen.queryByText('QEM-2468')).toBeNull())
})

test('deleting a credential asks first, and the question stays open when it fails', async () => {
  // The list answer reads this variable at each call; emptying it in the delete answer makes the
  // following reload return no credentials.
  let secrets = [credential]
  backend.answers[wire('providers/secrets/list')] = () => ({ secrets })
  backend.answers[wire('providers/secrets/delete')] = fail
  renderWithModels(
    <>
      <Toasts />
      <AuthSettings />
    </>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Delete credential' }))
  const dialog = within(screen.getByRole('dialog'))
  dialog.getByText(/^This is the active provider/)
  const confirm = dialog.getByRole<HTMLButtonElement>('button', { name: 'Delete' })
  await userEvent.click(confirm)
  await screen.findByText(/^Failed to delete credential: ./)
  // The dialog must accept a second attempt after the failure, which the next click makes.
  expect(confirm.disabled).toBe(false)

  backend.answers[wire('providers/secrets/delete')] = () => {
    secrets = []
  }
  await userEvent.click(confirm)
  await screen.findByText('No locally stored provider credentials were found.')
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('credentials that cannot be read do not show as "none"', async () => {
  backend.answers[wire('providers/secrets/list')] = fail
  renderWithModels(<AuthSettings />)
  await screen.findByText(/^Failed to load provider credentials: ./)
  expect(screen.queryByText(/^No locally stored/)).toBeNull()
})

test.each([
  ['darwin', 'Menu bar icon', { menuBar: true, dock: false }, ['dock true', 'menuBar false']],
  ['darwin', 'Dock icon', { menuBar: false, dock: true }, ['menuBar true', 'dock false']],
  ['linux', 'Menu bar icon', { menuBar: true, dock: false }, ['menuBar false']],
])(
  'on %s, switching off the %s while %o show leads to %j',
  async (platform, name, shown, changes) => {
    // Records the host calls in order, because the order is part of the result: on darwin the
    // other icon has to be switched on before the last visible one goes off.
    const made: string[] = []
    // A copy, so that the setters don't alter the row of the test table.
    const states: Record<string, boolean> = { ...shown }
    const change = (icon: string) => async (isOn: boolean) => {
      made.push(`${icon} ${isOn}`)
      states[icon] = isOn
      return true
    }
    Object.assign(hostBridge, {
      platform,
      getMenuBarIconState: async () => states.menuBar,
      setMenuBarIcon: change('menuBar'),
      getDockIconState: async () => states.dock,
      setDockIcon: change('dock'),
    })
    renderWithModels(<IconSwitches />)
    // On darwin both switches show and one is off. On linux the dock is off too, yet no unchecked
    // switch may appear, so the dock switch must be absent.
    const hidden = platform === 'darwin' ? 1 : 0
    await waitFor(() =>
      expect(screen.queryAllByRole('switch', { checked: false })).toHaveLength(hidden),
    )
    await userEvent.click(screen.getByRole('switch', { name }))
    await waitFor(() => expect(made).toEqual(changes))
  },
)
