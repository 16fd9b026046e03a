import { act, cleanup, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import {
  renderWithModels,
  serveModels,
  stubHost,
  testKey,
  testModel,
  testProvider,
} from '../testProviders'
import { ProviderSettings } from './ProviderSettings'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/providers/${path}`

const providers = [
  testProvider('zeta', {
    configKeys: [testKey('ZETA_API_KEY', { required: true, secret: true }), testKey('ZETA_HOST')],
    models: [testModel('z-1')],
  }),
  testProvider('beta', { configured: false, deprecated: true, description: 'Open models' }),
  testProvider('alpha', {
    configKeys: [
      testKey('ALPHA_HOST', { required: true }),
      testKey('ALPHA_TOKEN', { secret: true, oauthFlow: true }),
    ],
  }),
  testProvider('mine', { providerType: 'Custom' }),
]
const customProvider = {
  providerId: 'mine',
  engine: 'openai_compatible',
  displayName: 'Mine',
  apiUrl: 'https://mine.example.com',
  models: ['m'],
  headers: {},
  requiresAuth: true,
  toolshim: false,
  apiKeySet: true,
  preservesThinking: true,
}

const refresh = { started: [] }
beforeEach(() => {
  stubHost()
  Object.assign(hostBridge, { on: () => {}, off: () => {} })
  serveModels(backend, providers, { providerId: 'zeta', modelId: 'z-1' })
  for (const path of ['config/save', 'config/delete', 'config/authenticate', 'custom/update'])
    backend.answers[wire(path)] = ({ providerId }) => ({
      providerId,
      status: { providerId, isConfigured: true },
      refresh,
    })
  backend.answers[wire('config/read')] = () => ({ fields: [] })
  backend.answers[wire('custom/read')] = () => ({
    provider: customProvider,
    editable: true,
    status: { providerId: 'mine', isConfigured: true },
  })
})
afterEach(cleanup)

const card = (id: string) => screen.findByTestId(`provider-card-${id}`)
const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))
const saved = () => backend.paramsOf(wire('config/save'))
const modelPicker = () => screen.findByRole('dialog', { name: 'Choose Model' })
const shownNames = () => screen.queryAllByRole('heading', { level: 2 }).map((h) => h.textContent)

const openPage = () =>
  renderWithModels(
    <MemoryRouter>
      <ProviderSettings onClose={() => {}} />
      <Toasts />
    </MemoryRouter>,
  )

test('configured providers come first, and the search covers names and descriptions', async () => {
  openPage()
  await card('zeta')
  expect(shownNames()).toEqual(['ALPHA', 'MINE', 'ZETA', 'BETA'])
  expect((await card('beta')).textContent).toContain(
    'Open models Deprecated — use Unknown Provider instead.',
  )
  const search = screen.getByTestId('provider-search-input')
  await userEvent.type(search, '  OPEN ')
  expect(shownNames()).toEqual(['BETA'])
  await userEvent.type(search, 'x ')
  expect(screen.getByText('No providers match "OPEN x"')).toBeTruthy()
  expect(screen.getByTestId('add-custom-provider-card')).toBeTruthy()
})

test('a stored secret is masked and not sent again; afterwards a model is chosen', async () => {
  backend.answers[wire('config/read')] = () => ({
    fields: [{ key: 'ZETA_API_KEY', value: '••••', isSet: true, isSecret: true, required: true }],
  })
  openPage()
  await userEvent.click(await card('zeta'))
  expect(await screen.findByPlaceholderText('••••')).toHaveProperty('value', '')
  await press('Submit')
  expect(within(await modelPicker()).getByText('ZETA')).toBeTruthy()
  expect(saved()).toEqual([{ providerId: 'zeta', fields: [] }])
})

test('a missing key is named, and a failed save keeps the typed text', async () => {
  backend.answers[wire('config/save')] = () => {
    throw new Error('The key is not valid')
  }
  openPage()
  await userEvent.click(await card('zeta'))
  await press('Submit')
  await screen.findByText('ZETA_API_KEY is required')
  expect(saved()).toEqual([])
  await userEvent.type(screen.getByPlaceholderText('Your API key'), 'typed')
  await press('Submit')
  await screen.findByText('There was an error checking this provider configuration.')
  await press('Go Back')
  const key = screen.getByPlaceholderText('Your API key')
  expect(key).toHaveProperty('value', 'typed')
  await userEvent.keyboard('corrected')
  expect(key).toHaveProperty('value', 'corrected')
  // Someone who is correcting the host goes on there.
  await userEvent.click(screen.getByRole('button', { name: /options/ }))
  await userEvent.type(screen.getByRole('textbox', { name: /host/i }), 'example{Enter}')
  await press('Go Back')
  await userEvent.keyboard('.com')
  expect(screen.getByRole('textbox', { name: /host/i })).toHaveProperty('value', 'example.com')
})

test('Escape asks before it discards typed text', async () => {
  openPage()
  await userEvent.click(await card('zeta'))
  await userEvent.type(await screen.findByPlaceholderText('Your API key'), 'typed{Escape}')
  await press('No')
  expect(screen.getByPlaceholderText('Your API key')).toHaveProperty('value', 'typed')
  await userEvent.keyboard('{Escape}')
  await press('Yes')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())

  await userEvent.click(await card('mine'))
  await userEvent.type(await screen.findByLabelText(/^Display Name/), '!{Escape}')
  await press('No')
  expect(screen.getByLabelText(/^Display Name/)).toHaveProperty('value', 'Mine!')
})

test('the fields that a sign-in needs are saved before it starts', async () => {
  openPage()
  await userEvent.click(await card('alpha'))
  await userEvent.type(await screen.findByPlaceholderText(/^https/), 'https://a.example.com')
  await press('Sign in with ALPHA')
  await modelPicker()
  const sent = backend.received.map(([method]) => method)
  expect(sent.indexOf(wire('config/save'))).toBeLessThan(sent.indexOf(wire('config/authenticate')))
  expect(saved()).toEqual([
    { providerId: 'alpha', fields: [{ key: 'ALPHA_HOST', value: 'https://a.example.com' }] },
  ])
})

test('the configuration of a provider in use cannot be deleted', async () => {
  openPage()
  await userEvent.click(await card('zeta'))
  await press('Delete Provider')
  await press('Ok')
  expect(screen.queryByRole('button', { name: 'Confirm Delete' })).toBeNull()
  await press('Cancel')

  await userEvent.click(await card('alpha'))
  await press('Remove Configuration')
  await press('Confirm Delete')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(backend.paramsOf(wire('config/delete'))).toEqual([{ providerId: 'alpha' }])
})

test('editing a user-defined provider keeps settings that the form does not show', async () => {
  openPage()
  await userEvent.click(await card('mine'))
  await press('Update Provider')
  await modelPicker()
  expect(backend.paramsOf(wire('custom/update'))).toEqual([
    expect.objectContaining({ providerId: 'mine', apiKey: null, preservesThinking: true }),
  ])
})

test('a user-defined provider that refuses the key is not just reported as configured', async () => {
  openPage()
  await userEvent.click(await card('mine'))
  await screen.findByLabelText(/^Display Name/)
  const lastRefreshError = '401: Incorrect API key provided'
  const entries = [testProvider('mine', { providerType: 'Custom', lastRefreshError })]
  backend.answers[wire('list')] = () => ({ entries })
  await press('Update Provider')
  await screen.findByText(lastRefreshError)
})

test.each([
  ['save', 'beta', 'config/save', 'Enable Provider'],
  ['sign-in', 'alpha', 'config/authenticate', 'Sign in with ALPHA'],
])(
  'a %s that ends after its dialog was closed only changes the list',
  async (_case, id, path, button) => {
    const answer = backend.hold(wire(path))
    openPage()
    await userEvent.click(await card(id))
    await press(button)
    await waitFor(() => expect(backend.paramsOf(wire(path))).toHaveLength(1))
    await press('Cancel')
    const listed = backend.paramsOf(wire('list')).length
    await act(async () => answer({ status: { providerId: id, isConfigured: true }, refresh }))
    await waitFor(() => expect(backend.paramsOf(wire('list')).length).toBeGreaterThan(listed))
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(screen.queryByRole('dialog')).toBeNull()
  },
)

test('a slow answer does not replace a list that was requested later', async () => {
  openPage()
  await userEvent.click(await card('beta'))
  const answerOld = backend.hold(wire('list'))
  await press('Cancel')
  await userEvent.click(await card('beta'))
  backend.answers[wire('list')] = () => ({ entries: [testProvider('newer')] })
  await press('Cancel')
  await card('newer')
  await act(async () => answerOld({ entries: [testProvider('older')] }))
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(shownNames()).toEqual(['NEWER'])
})
