import { cleanup, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../core/testBackend'
import { testKey, testProvider } from '../../providers/testProviders'
import { openExtensionEditors } from '../editor/openEditors'
import { command, renderInWindow, serveExtensions, stubHost } from '../testExtensions'
import { ExtensionsView } from './ExtensionsView'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/config/${path}`
const fail = () => {
  throw new Error('The disk is full')
}

let served: ReturnType<typeof serveExtensions>
beforeEach(() => {
  stubHost()
  openExtensionEditors.set({ open: [] })
  served = serveExtensions(backend, [command('weather', ['API_KEY']), command('notes')])
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

const openPage = () => renderInWindow(<ExtensionsView onDeepLinkTaken={() => {}} />)
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }))
const configure = async (name: string) =>
  userEvent.click(await screen.findByRole('button', { name: `Configure ${name} Extension` }))

async function fill(label: string, text: string) {
  const field = screen.getAllByLabelText(label, { exact: false }).at(-1)
  if (!field) throw new Error(`There is no field "${label}"`)
  await userEvent.clear(field)
  await userEvent.type(field, text)
}

async function fillNew(name: string) {
  await press('Add custom extension')
  await fill('Extension Name', name)
  await fill('Command', 'npx tool')
}
const isClosed = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())

test('variables of a new extension are stored as secrets before the extension refers to them', async () => {
  openPage()
  await fillNew('Tool')
  await fill('Variable name', 'K')
  await fill('Value', 'v')
  await press('Add')
  // Not added with the button, but saved all the same.
  await fill('Variable name', 'REGION')
  await fill('Value', 'north')
  await press('Add Extension')
  await isClosed()
  const [first, second, added, ...rest] = served.changes()
  expect([first, second]).toEqual([
    ['upsert', { key: 'K', value: 'v', isSecret: true }],
    ['upsert', { key: 'REGION', value: 'north', isSecret: true }],
  ])
  expect(added).toMatchObject([
    'extensions/add',
    { enabled: true, extension: { server: { env: [] }, envKeys: ['K', 'REGION'] } },
  ])
  expect(rest).toEqual([])
})

test('a stored secret stays unless it is retyped, and renaming it requires a new value', async () => {
  served.put(command('weather', ['OLD_KEY', 'API_KEY']), true)
  openPage()
  await configure('Weather')
  await fill('Description', 'Forecasts')
  await press('Save Changes')
  await isClosed()
  expect(served.changes().map(([change]) => change)).toEqual(['extensions/add'])

  await configure('Weather')
  await press('Remove OLD_KEY')
  const [name, value] = screen.getAllByRole('textbox').slice(-4) as HTMLInputElement[]
  if (!name || !value) throw new Error('There is no variable')
  expect([name.value, value.readOnly]).toEqual(['API_KEY', true])
  await userEvent.type(name, '2')
  expect([name.value, value.value, value.readOnly]).toEqual(['API_KEY2', '', false])
  await userEvent.type(name, '{Backspace}')
  expect(value.readOnly).toBe(true)
  await userEvent.type(name, '2')
  expect(screen.getByTestId<HTMLButtonElement>('extension-submit-btn').disabled).toBe(true)
  await userEvent.type(value, 'new')
  await press('Save Changes')
  await isClosed()
  expect(served.changes().at(-2)).toEqual([
    'upsert',
    { key: 'API_KEY2', value: 'new', isSecret: true },
  ])
})

test('saving never drops a variable that was typed but cannot be added', async () => {
  openPage()
  await fillNew('Tool')
  await fill('Variable name', 'API KEY')
  await fill('Value', 'mine')
  await press('Add Extension')
  await screen.findByText('Variable name cannot contain spaces')
  expect(served.changes()).toEqual([])
  await fill('Variable name', 'API_KEY2 ')
  await press('Add Extension')
  await isClosed()
  expect(served.changes()[0]).toMatchObject(['upsert', { key: 'API_KEY2', value: 'mine' }])
})

test.each([
  ['weather', 'API_KEY'],
  ['OPENAI', 'OPENAI_API_KEY'],
])('the secret of "%s" is replaced only after a warning', async (owner, name) => {
  const configKeys = [testKey('OPENAI_API_KEY', { secret: true })]
  backend.answers['_qem/unstable/providers/list'] = () => ({
    entries: [testProvider('openai', { configKeys })],
  })
  openPage()
  await fillNew('Maps')
  await fill('Variable name', name)
  await fill('Value', 'mine')
  await press('Add Extension')
  await screen.findByText(new RegExp(`"${owner}" also uses ${name}`))
  expect(served.changes()).toEqual([])
  await press('Add Extension')
  await isClosed()
  expect(served.changes()[0]).toMatchObject(['upsert', { key: name, value: 'mine' }])
})

test('saving keeps the enabled state that another window has set', async () => {
  openPage()
  await configure('Weather')
  served.put(command('weather', ['API_KEY']), false)
  await fill('Description', 'Forecasts')
  await press('Save Changes')
  await isClosed()
  expect(served.changes()).toMatchObject([['extensions/add', { enabled: false }]])
})

test('what another window has changed is replaced only after a warning', async () => {
  openPage()
  await configure('Weather')
  served.put(command('weather', ['API_KEY', 'TOKEN']), true)
  await fill('Description', 'Forecasts')
  await press('Save Changes')
  await screen.findByText(/has changed meanwhile/)
  expect(served.changes()).toEqual([])
  await press('Save Changes')
  await isClosed()
})

test.each([
  ['Storm', ['extensions/add', 'extensions/remove']],
  ['WEA ther', ['extensions/add']],
])('renaming to "%s" adds the new entry before removing the old one', async (name, changes) => {
  openPage()
  await configure('Weather')
  await fill('Extension Name', name)
  await press('Save Changes')
  await isClosed()
  expect(served.changes().map(([change]) => change)).toEqual(changes)
  await configure(name)
  expect(screen.queryByRole('button', { name: 'Configure Weather Extension' })).toBeNull()
})

test('a new extension never replaces one that another window has just added', async () => {
  openPage()
  await fillNew('My Tool')
  await fill('Variable name', 'K')
  await fill('Value', 'v')
  served.put(command('mytool'), true)
  await press('Add Extension')
  const alert = await screen.findByRole('alert')
  expect(alert.textContent).toContain("Extension 'mytool' Already Installed")
  expect(served.changes()).toEqual([])
  expect(screen.getByLabelText<HTMLInputElement>('Extension Name', { exact: false }).value).toBe(
    'My Tool',
  )
})

test.each(['upsert', 'extensions/add'])('a failed %s keeps the input', async (path) => {
  openPage()
  await fillNew('Tool')
  await fill('Variable name', 'K')
  await fill('Value', 'v')
  const works = backend.answers[wire(path)]
  backend.answers[wire(path)] = fail
  await press('Add Extension')
  expect((await screen.findByRole('alert')).textContent).toContain('Failed to add extension')
  if (works) backend.answers[wire(path)] = works
  await press('Add Extension')
  await isClosed()
  await screen.findByRole('heading', { name: 'Tool' })
})

test('a switch changes at once and reverts when the backend fails', async () => {
  openPage()
  const toggle = await screen.findByRole('switch', { name: /Notes/ })
  const isOn = () => toggle.getAttribute('aria-checked')
  const answer = backend.hold(wire('extensions/set-enabled'))
  await userEvent.click(toggle)
  await userEvent.click(toggle)
  expect(isOn()).toBe('false')
  answer(Promise.reject(new Error('The disk is full')))
  await screen.findByText('Failed to update extension default')
  await waitFor(() => expect(isOn()).toBe('true'))
  expect(backend.paramsOf(wire('extensions/set-enabled'))).toHaveLength(1)
})

test('switching off several extensions leaves one toast, since more would cover their switches', async () => {
  openPage()
  for (const name of [/Notes/, /Weather/]) {
    const toggle = await screen.findByRole('switch', { name })
    await userEvent.click(toggle)
    await waitFor(() => expect(toggle.getAttribute('aria-disabled')).toBe('false'))
  }
  const toasts = () => document.querySelectorAll('.Toastify__toast:not([class*=exit])')
  await waitFor(() => expect(toasts()).toHaveLength(1))
  expect(toasts()[0]?.textContent).toContain('weather')
})

test('a card moves to its new group only on the next visit', async () => {
  const { unmount } = openPage()
  const toggle = await screen.findByRole('switch', { name: /Notes/ })
  await userEvent.click(toggle)
  await waitFor(() => expect(toggle.getAttribute('aria-disabled')).toBe('false'))
  expect(toggle.getAttribute('aria-checked')).toBe('false')
  const available = { name: /^Available/ }
  expect(screen.queryByRole('heading', available)).toBeNull()
  unmount()
  openPage()
  await screen.findByRole('heading', available)
})

test('unsaved input survives leaving the page', async () => {
  const { unmount } = openPage()
  await fillNew('Tool')
  unmount()
  openPage()
  expect(screen.getByLabelText(/^Command/)).toHaveProperty('value', 'npx tool')
  await press('Add Extension')
  await isClosed()
  expect(served.changes()).toMatchObject([['extensions/add', {}]])
})

test('closing with unsaved changes asks first', async () => {
  openPage()
  await configure('Notes')
  await userEvent.keyboard('{Escape}')
  await isClosed()
  await configure('Notes')
  await fill('Command', 'uvx notes')
  await userEvent.keyboard('{Escape}')
  const question = await screen.findByRole('dialog', { name: 'Unsaved Changes' })
  await userEvent.click(within(question).getByRole('button', { name: 'No' }))
  await press('Remove extension')
  await press('Confirm removal')
  await isClosed()
  expect(served.changes()).toEqual([['extensions/remove', { configKey: 'notes' }]])
})

test.each([
  ['settings', 1],
  ['', 0],
] as const)(
  'with the backend source "%s", %i notice says where the extensions are',
  async (source, count) => {
    stubHost({ QEM_EXTERNAL_BACKEND_SOURCE: source })
    openPage()
    await screen.findByRole('heading', { name: 'Developer' })
    expect(screen.queryAllByText(/connected to your HOX deployment/)).toHaveLength(count)
  },
)
