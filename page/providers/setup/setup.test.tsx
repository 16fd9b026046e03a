/*
 * Tests the setup card of a provider as a user meets it, from the loaded fields to the requests
 * that reach a fake backend. A test sets `stored` if it needs saved values, opens the card with
 * `openCard`, types, and submits. It then compares `savedFields`, which has one list for each save
 * request, so its length tells how often the card has saved. The backend is shared by the tests,
 * so its record and its usual answers are set up again before each one.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { ProviderKeySpec } from '../../../protocol/records/providers'
import { toProviderRecord } from '../../core/providers/providerRecord'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { ProviderSetupCard } from '../onboarding/ProviderSetupCard'
import { testKey, testProvider } from '../testProviders'

const backend = createTestBackend()
// Vitest moves this call above the imports, when `backend` doesn't exist yet. That works because
// `backend` is read only when a stream is opened.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (operation: string) => `_qem/unstable/providers/config/${operation}`

/**
 * `region` and `stream` are marked as primary, so their fields show at once. `timeout` has a
 * default and stays among the options, but is saved all the same.
 */
const apiKey = testKey('MY_LLM_API_KEY', { required: true, secret: true })
const region = testKey('MY_LLM_REGION', { primary: true })
const stream = testKey('MY_LLM_STREAM', { default: 'TRUE', primary: true })
const timeout = testKey('MY_LLM_TIMEOUT', { default: '600' })

/**
 * The answer to a read looks this up when the request comes, so a test must set it before it opens
 * the card.
 */
let stored: Record<string, string>
beforeEach(() => {
  stubBridge()
  backend.received.length = 0
  stored = {}
  backend.answers[wire('read')] = () => ({
    fields: Object.entries(stored).map(([key, value]) => ({
      key,
      value,
      isSet: true,
      isSecret: false,
      required: false,
    })),
  })
  backend.answers[wire('save')] = ({ providerId }) => ({
    status: { providerId, isConfigured: true },
    refresh: { started: [] },
  })
})
afterEach(cleanup)

async function openCard(configKeys: ProviderKeySpec[]) {
  const onConfigured = vi.fn(async (_id: string) => {})
  const provider = toProviderRecord(testProvider('my-llm', { configKeys }))
  render(
    <IntlProvider locale="en">
      <ProviderSetupCard provider={provider} onConfigured={onConfigured} />
    </IntlProvider>,
  )
  // The fields don't exist until the stored values have been read, so a test that went on earlier
  // would not find them.
  await waitFor(() => expect(screen.queryByText('Loading configuration values...')).toBeNull())
  return onConfigured
}

const submit = () => userEvent.click(screen.getByRole('button', { name: 'Continue' }))
/**
 * Part of a label is enough: `Region` finds "Region (MY_LLM_REGION)". The part must fit one field
 * only, or the query throws.
 */
const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label, { exact: false })
const savedFields = () => backend.paramsOf(wire('save')).map(({ fields }) => fields)

test('a stored secret shows only in masked form and is not sent again', async () => {
  stored = { MY_LLM_API_KEY: 'sk-…42', MY_LLM_REGION: 'eu' }
  const onConfigured = await openCard([apiKey, region, stream, timeout])
  const secret = field('API Key')
  expect([secret.value, secret.placeholder, secret.type]).toEqual(['', 'sk-…42', 'password'])
  expect(field('Region (MY_LLM_REGION)').value).toBe('eu')

  await submit()
  await waitFor(() => expect(onConfigured).toHaveBeenCalledWith('my-llm'))
  // The secret is missing because its masked form never counts as text to save. The region is sent
  // from its stored value, the other two from their defaults.
  const unchanged = [
    { key: 'MY_LLM_REGION', value: 'eu' },
    { key: 'MY_LLM_STREAM', value: 'TRUE' },
    { key: 'MY_LLM_TIMEOUT', value: '600' },
  ]
  expect(savedFields()).toEqual([unchanged])

  // A cleared region has no default to return to, so the second save leaves it out.
  await userEvent.clear(field('Region'))
  await userEvent.click(screen.getByRole('checkbox', { name: 'Stream', checked: true }))
  // The blanks around the key are trimmed before it is saved.
  await userEvent.type(secret, ' sk-new {Enter}')
  await waitFor(() => expect(savedFields()).toHaveLength(2))
  expect(savedFields()[1]).toEqual([
    { key: 'MY_LLM_API_KEY', value: 'sk-new' },
    { key: 'MY_LLM_STREAM', value: 'false' },
    { key: 'MY_LLM_TIMEOUT', value: '600' },
  ])
})

test('a key that an extension uses too is replaced only when it is saved again', async () => {
  const server = { name: 'weather', command: 'npx', args: [], env: [] }
  const weather = { type: 'mcp', server, envKeys: [apiKey.name] }
  const list = '_qem/unstable/config/extensions/list'
  const usual = backend.answers[list]
  // `beforeEach` renews only the answers for reading and saving, so this one has to be put back
  // here.
  onTestFinished(() => void Object.assign(backend.answers, { [list]: usual }))
  backend.answers[list] = () => ({ extensions: [{ extension: weather, enabled: true }] })
  await openCard([apiKey])
  await userEvent.type(field('API Key'), 'sk-new')
  await submit()
  await screen.findByText(/^"weather" also uses MY_LLM_API_KEY\. Save again/)
  // The first attempt ends with the warning, before anything is saved. The second finds the same
  // warning already at the field and takes that as consent.
  expect(savedFields()).toEqual([])
  await submit()
  await waitFor(() => expect(savedFields()).toHaveLength(1))
})

test('an emptied field is reset to its default, or deleted if it has none', async () => {
  stored = { MY_LLM_HOST: 'https://proxy.example', MY_LLM_REGION: 'eu' }
  const host = testKey('MY_LLM_HOST', { default: 'https://my-llm.example', primary: true })
  await openCard([host, region])
  await userEvent.clear(field('API Host'))
  await userEvent.clear(field('Region'))
  await submit()
  await waitFor(() => expect(savedFields()).toHaveLength(1))
  expect(savedFields()[0]).toEqual([{ key: 'MY_LLM_HOST', value: 'https://my-llm.example' }])
  // The emptied host isn't among the removed keys, as its default is saved in its place.
  const removed = backend.paramsOf('_qem/unstable/config/remove')
  expect(removed).toEqual([{ key: 'MY_LLM_REGION', isSecret: false }])
})

test('a required key must be filled in, and a rejected one can be corrected', async () => {
  const onConfigured = await openCard([apiKey])
  // A blank counts as no value, since the text is trimmed before the check.
  await userEvent.type(field('API Key'), ' ')
  await submit()
  await screen.findByText('MY_LLM_API_KEY is required')
  expect(savedFields()).toEqual([])

  // Here the save itself succeeds and the step after it fails, but only once, so the corrected key
  // gets through.
  onConfigured.mockRejectedValueOnce(new Error('The provider refuses this key'))
  await userEvent.clear(field('API Key'))
  await userEvent.type(field('API Key'), 'sk-wrong{Enter}')
  await screen.findByText('The provider refuses this key')
  expect(field('API Key').value).toBe('sk-wrong')
  // Pasted without a click first: the refused key must have the focus and be selected, or the
  // field would now hold `sk-wrongsk-right`.
  await userEvent.paste('sk-right')
  expect(field('API Key').value).toBe('sk-right')
  await submit()
  await waitFor(() => expect(onConfigured).toHaveBeenCalledTimes(2))
  expect(screen.queryByRole('alert')).toBeNull()
})

test('a rejected host can be corrected without touching the key', async () => {
  const host = testKey('MY_LLM_HOST', { required: true })
  const onConfigured = await openCard([apiKey, host])
  onConfigured.mockRejectedValueOnce(new Error('There is no such host'))
  await userEvent.type(field('API Key'), 'sk-right')
  await userEvent.type(field('API Host'), 'https://my-llm{Enter}')
  await screen.findByText('There is no such host')
  // Typed wherever the focus is. Had it moved to the key after the failure, this text would have
  // replaced `sk-right`.
  await userEvent.keyboard('.example')
  expect(field('API Key').value).toBe('sk-right')
  expect(field('API Host').value).toBe('https://my-llm.example')
})

test('a required key that is not shown has its default, even if nothing stored can be read', async () => {
  // With a primary key beside it, this host is only an option, so its field is hidden and the user
  // can't be expected to fill it in.
  const host = testKey('MY_LLM_HOST', { required: true, default: 'https://my-llm.example' })
  // After a failed read the form has no entry for the host, so the check for missing keys must go
  // by the default itself.
  backend.answers[wire('read')] = () => {
    throw new Error('The key store is locked')
  }
  await openCard([apiKey, host])
  await userEvent.type(field('API Key'), 'sk-new')
  await submit()
  await waitFor(() => expect(savedFields()).toHaveLength(1))
})

test('a provider without keys is configured by saving an empty list', async () => {
  const onConfigured = await openCard([])
  await submit()
  await waitFor(() => expect(onConfigured).toHaveBeenCalledWith('my-llm'))
  // One save without fields; `[]` would mean that nothing was saved.
  expect(savedFields()).toEqual([[]])
})
