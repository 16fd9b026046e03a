/*
 * Tests the provider form the way a user meets it: fields are found by label and buttons by name,
 * and the checks look at the submitted payload, the alerts and the focus. Catalogue requests go to
 * a fake backend whose answers are set before each test. Tests that pass `initialData` edit an
 * existing provider, while the others first choose between manual entry and a template.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import type { CustomProviderPayload } from '../../core/providers/customProviders'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { CustomProviderForm, type CustomProviderFormProps } from './CustomProviderForm'

const backend = createTestBackend()
// Hoisted by Vitest, so `backend` may only be read inside the inner function, which runs later.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const catalogue = '_qem/unstable/providers/catalog/list'
const capabilities = { toolCall: true, reasoning: false, attachment: false, temperature: true }
/**
 * Only the deprecated model has `reasoning`. If that capability showed up in the form, the model
 * would not have been left out.
 */
const template: ProviderCatalogTemplate = {
  providerId: 'cloud',
  name: 'Cloud',
  format: 'anthropic',
  apiUrl: 'https://cloud.example.com',
  models: [
    { id: 'new', name: 'New', contextLimit: 1, capabilities, deprecated: false },
    {
      id: 'old',
      name: 'Old',
      contextLimit: 1,
      capabilities: { ...capabilities, reasoning: true },
      deprecated: true,
    },
  ],
  supportsStreaming: false,
  envVar: 'CLOUD_KEY',
  docUrl: '',
}
/**
 * A catalogue entry has a count in place of the models, here 2, and no streaming flag.
 */
const entry = ({ models, supportsStreaming, ...rest }: ProviderCatalogTemplate) => ({
  ...rest,
  modelCount: models.length,
})

beforeEach(() => {
  stubBridge()
  // The entry is listed under `openai` although the template's own format is `anthropic`. The
  // submitted engine therefore shows which of the two the form goes by.
  backend.answers[catalogue] = ({ format }) => ({
    providers: format === 'openai' ? [entry(template)] : [],
  })
  backend.answers['_qem/unstable/providers/catalog/template'] = () => ({ template })
})
afterEach(cleanup)

/**
 * A name given as a string has to match completely, so the two opening choices are pressed by
 * title and description together.
 */
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }))
/** Finds a field by the start of its label, as required ones end with a star. */
const field = (label: string) => screen.getByLabelText((text) => text.startsWith(label))
/**
 * Typing adds to the text that is already there. A test that wants to replace a value clears the
 * field first.
 */
const fill = (label: string, text: string) => userEvent.type(field(label), text)

/**
 * The given properties come last and win. With an `onSubmit` among them, the returned mock is
 * never called.
 */
function openForm(properties: Partial<CustomProviderFormProps> = {}) {
  const onSubmit = vi.fn(async (_payload: CustomProviderPayload) => {})
  render(
    <IntlProvider locale="en">
      <CustomProviderForm onSubmit={onSubmit} onCancel={() => {}} {...properties} />
    </IntlProvider>,
  )
  return onSubmit
}

/**
 * Has settings without a field in the form, such as `preserves_thinking`, and lacks the key and
 * several flags, so that tests can see what is carried over and what is filled in.
 */
const stored: CustomProviderPayload = {
  engine: 'openai',
  display_name: 'Mine',
  api_url: 'https://mine.example.com',
  models: ['a', 'b'],
  toolshim: true,
  preserves_thinking: true,
  headers: { 'X-Team': 'red' },
  catalog_provider_id: 'cloud',
}

test('a provider entered by hand: missing fields are named, then it is submitted once', async () => {
  // Replaced by the promise's `resolve` once the form submits. Until the test calls it, the save
  // keeps running.
  let finish = () => {}
  const onSubmit = vi.fn(
    () =>
      new Promise<void>((resolve) => {
        finish = resolve
      }),
  )
  openForm({ onSubmit })
  await press('Configure manually Enter all provider details yourself')
  // Splitting this at the comma leaves only blanks, which counts as no model at all.
  await fill('Available Models', ' ,')
  await press('Create Provider')
  expect(screen.getAllByRole('alert').map(({ textContent }) => textContent)).toEqual([
    'Display name is required',
    'API URL is required',
    'At least one model is required',
  ])
  // The first field with a fault gets the focus.
  expect(document.activeElement).toBe(field('Display Name'))

  await fill('Display Name', 'Mine')
  await fill('API URL', '127.0.0.1:1')
  // Typed after the earlier blank and comma, so the field now holds both. Names are split at
  // either kind of comma and trimmed, and empty parts are dropped, which leaves `a` and `b`.
  await fill('Available Models', 'a ,  b，')
  await press('Create Provider')
  expect(screen.getByRole('alert').textContent).toBe(
    'The API URL must start with https:// or http://',
  )
  await userEvent.clear(field('API URL'))
  await fill('API URL', 'http://127.0.0.1:1')
  // The header is typed but never added with its own button. Saving includes it all the same, with
  // the blanks around `red` removed.
  await fill('Header name', 'X-Team')
  await fill('Value', ' red ')
  await press('Create Provider')
  // The first save is still running, so this press must not submit again.
  await press('Create Provider')
  expect(onSubmit.mock.calls).toEqual([
    [
      expect.objectContaining({
        engine: 'openai_compatible',
        display_name: 'Mine',
        api_url: 'http://127.0.0.1:1',
        api_key: '',
        models: ['a', 'b'],
        headers: { 'X-Team': 'red' },
        requires_auth: false,
      }),
    ],
  ])
  // The running save also blocks a form that was opened anew.
  await press('← Back')
  await press('Configure manually Enter all provider details yourself')
  expect(screen.getByRole('button', { name: 'Create Provider' })).toHaveProperty('disabled', true)
  finish()
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Create Provider' })).toHaveProperty(
      'disabled',
      false,
    ),
  )
})

test('a template fills the form, leaving out deprecated models', async () => {
  const onSubmit = openForm()
  await press(
    "Start from a provider template Pick a known provider and we'll auto-fill the configuration",
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Cloud' }))
  expect(await screen.findByText('Using template: Cloud')).toBeTruthy()
  expect(screen.getByText('Tool calling')).toBeTruthy()
  // Belongs to the deprecated model alone.
  expect(screen.queryByText('Reasoning')).toBeNull()
  await press('Create Provider')
  expect(screen.getByText('API key is required')).toBeTruthy()
  await fill('API Key', 'secret')
  await press('Create Provider')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      engine: 'anthropic_compatible',
      api_key: 'secret',
      models: ['new'],
      supports_streaming: false,
      catalog_provider_id: 'cloud',
    }),
  )
})

test('a slow answer does not replace the list of the API format chosen since', async () => {
  // Keeps the first request for the list open until the test answers it.
  const answerFirst = backend.hold(catalogue)
  openForm()
  await press(
    "Start from a provider template Pick a known provider and we'll auto-fill the configuration",
  )
  // The held request has to be on its way before the answer is replaced, or it would get the new
  // one.
  await waitFor(() => expect(backend.paramsOf(catalogue).at(-1)).toEqual({ format: 'openai' }))
  backend.answers[catalogue] = () => ({ providers: [{ ...entry(template), name: 'Newer' }] })
  screen.getByLabelText('API Format').focus()
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}')
  await screen.findByText('Newer')
  answerFirst({ providers: [entry(template)] })
  // The next check is for something absent, so the late answer needs time to arrive first.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(screen.queryByText('Cloud')).toBeNull()
  expect(screen.getByText('Newer')).toBeTruthy()
})

test('saving without changes keeps the key and settings that the form does not show', async () => {
  const onSubmit = openForm({ initialData: stored })
  expect(field('API Key')).toHaveProperty('value', '')
  await press('Update Provider')
  // The engine `openai` is submitted under its form name, the missing flags become true, and the
  // key goes out blank. The settings without a field come through unchanged.
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({
    ...stored,
    engine: 'openai_compatible',
    api_key: '',
    supports_streaming: true,
    respect_system_proxy: true,
    requires_auth: true,
  })
})

test('the key is required once the box is ticked, and dropped once it is unticked', async () => {
  // Here the stored provider needs no key, so once the box is ticked a key has to be typed,
  // although this is an edit.
  const onSubmit = openForm({ initialData: { ...stored, requires_auth: false } })
  const needsKey = screen.getByLabelText('This provider requires an API key')
  await userEvent.click(needsKey)
  await press('Update Provider')
  expect(screen.getByText('API key is required')).toBeTruthy()
  await fill('API Key', 'secret')
  // Unticking discards the typed `secret`, as the payload below shows.
  await userEvent.click(needsKey)
  await press('Update Provider')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ api_key: '', requires_auth: false }),
  )
})

test('when only the key can be changed, hidden fields are not validated', async () => {
  // An empty model list would be a fault in the full form, but here the user has no field to
  // correct it.
  const onSubmit = openForm({ initialData: { ...stored, models: [] }, isEditable: false })
  expect(screen.queryByLabelText('Display Name')).toBeNull()
  await fill('API Key', 'secret')
  await press('Update Provider')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ api_key: 'secret', display_name: 'Mine', models: [] }),
  )
})

test('a failed save shows the error and keeps the typed text', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  openForm({ initialData: stored, onSubmit: () => Promise.reject(new Error('No')) })
  await fill('API URL', '/v2')
  await press('Update Provider')
  await screen.findByText(/^Failed to save provider/)
  expect(field('API URL')).toHaveProperty('value', 'https://mine.example.com/v2')
})

// The third name differs from the stored `X-Team` only in case, which still makes it a duplicate.
test.each([
  ['', 'red', 'Both header name and value must be entered'],
  ['X Team', 'red', 'Header name cannot contain spaces'],
  ['x-team', 'blue', 'A header with this name already exists'],
])('the header "%s: %s" is not added, and not dropped by saving', async (name, value, message) => {
  const onSubmit = openForm({ initialData: stored })
  // Stored headers come first, so the last pair of fields is the row for a new one.
  const nameField = screen.getAllByLabelText('Header name').at(-1)
  const valueField = screen.getAllByLabelText('Value').at(-1)
  if (!nameField || !valueField) throw new Error('No fields')
  if (name) await userEvent.type(nameField, name)
  // Enter in this row tries to add the header and must not submit the form.
  await userEvent.type(valueField, `${value}{Enter}`)
  expect(screen.getByRole('alert').textContent).toBe(message)
  expect(onSubmit).not.toHaveBeenCalled()
  // Text left over in the new row blocks the save with the same message, where dropping it
  // silently would lose the user's input.
  await press('Update Provider')
  expect(screen.getByRole('alert').textContent).toBe(message)
  expect(onSubmit).not.toHaveBeenCalled()
  // With both fields empty, the new row no longer counts, and only the stored header is submitted.
  await userEvent.clear(nameField)
  await userEvent.clear(valueField)
  await press('Update Provider')
  expect(onSubmit.mock.lastCall?.[0].headers).toEqual({ 'X-Team': 'red' })
})

test('header names must be unique, but one can begin like another', async () => {
  const onSubmit = openForm({ initialData: { ...stored, headers: { Accept: 'a', X: 'b' } } })
  // Index 1 is the stored header `X`, which is renamed to clash with `Accept`.
  const nameField = screen.getAllByLabelText('Header name')[1]
  if (!nameField) throw new Error('No field')
  await userEvent.clear(nameField)
  await userEvent.type(nameField, 'accept')
  await press('Update Provider')
  expect(screen.getByRole('alert').textContent).toBe('A header with this name already exists')
  // The focus goes to the repeated name itself, so the user can go on typing there.
  expect(document.activeElement).toBe(nameField)
  expect(onSubmit).not.toHaveBeenCalled()
  // Completes the name to `accept-Language`, which is no longer equal to `Accept`. The alert has
  // to go away while typing, without another save.
  await userEvent.type(nameField, '-Language')
  expect(screen.queryByRole('alert')).toBeNull()
  await press('Update Provider')
  expect(onSubmit.mock.lastCall?.[0].headers).toEqual({ Accept: 'a', 'accept-Language': 'b' })
})

test('a provider in use cannot be deleted; another one can, after a confirmation', async () => {
  const onDelete = vi.fn()
  openForm({ initialData: stored, onDelete, isActiveProvider: true })
  await press('Delete Provider')
  expect(screen.getByText(/while it's currently in use/)).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Confirm Delete' })).toBeNull()
  // Removes the first form, or the second one would add another button with the same name.
  cleanup()

  // The first attempt fails. Its reason has to appear, and the confirmation has to stay usable for
  // a second attempt.
  onDelete.mockRejectedValueOnce(new Error('The backend is busy'))
  openForm({ initialData: stored, onDelete })
  await press('Delete Provider')
  await press('Confirm Delete')
  await screen.findByText('The backend is busy')
  await press('Confirm Delete')
  expect(onDelete).toHaveBeenCalledTimes(2)
})
