/*
 * Tests the model switcher through the mounted provider, with a fake backend behind the socket
 * stream. Tests set the backend's answers by method path, act through the context, and then check
 * the recorded parameters, the chat store and the visible notices. The last test calls the listing
 * of provider models directly and mounts nothing.
 */
import { act, cleanup, screen, waitFor } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WindowConfig } from '../../../bridge/windowConfig'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { toProviderRecord } from '../../core/providers/providerRecord'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { createTestBackend } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { listProviderModels } from '../models/listProviderModels'
import { renderWithModels, serveModels, stubHost, testModel, testProvider } from '../testProviders'
import { useModelAndProvider } from './ModelAndProviderProvider'

const backend = createTestBackend()
// Vitest moves this call above the imports, when `backend` doesn't exist yet. The inner function
// reads it only once a stream is opened.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`
const steps = 'session/set_config_option'

beforeEach(() => {
  stubHost()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

/**
 * Mounts a reader that stores the context of its latest render, and returns a getter for it. Call
 * the getter anew for each check: a result kept in a variable would still show the state of an
 * older render.
 */
function openWindow() {
  const seen: { context?: ReturnType<typeof useModelAndProvider> } = {}
  function Reader() {
    seen.context = useModelAndProvider()
    return <Toasts />
  }
  renderWithModels(<Reader />)
  return () => {
    if (!seen.context) throw new Error('Nothing is mounted')
    return seen.context
  }
}

const both: WindowConfig = { QEM_DEFAULT_PROVIDER: 'openai', QEM_DEFAULT_MODEL: 'gpt' }
// Each row has the stored default, the window's config, the expected provider and model, and the
// expected saves. In the second, a provider without a model counts as nothing stored, so `ollama`
// is dropped and `openai`/`gpt` is both shown and saved. In the third, the config has no model, so
// the provider is shown with a null model and nothing is saved.
test.each([
  ['the stored one', { providerId: 'ollama', modelId: 'qwen' }, both, ['ollama', 'qwen'], []],
  [
    "the window's, stored from then on",
    { providerId: 'ollama', modelId: null },
    both,
    ['openai', 'gpt'],
    [{ providerId: 'openai', modelId: 'gpt' }],
  ],
  ["half of the window's", {}, { QEM_DEFAULT_PROVIDER: 'openai' }, ['openai', null], []],
])('the current model is %s', async (_case, stored, config, [provider, model], saved) => {
  serveModels(backend, [], stored)
  // Has to precede mounting, as the provider's effect starts the first read at once.
  stubHost(config)
  const context = openWindow()
  await waitFor(() => expect(context().currentProvider).toBe(provider))
  expect(context().currentModel).toBe(model)
  expect(backend.paramsOf(wire('defaults/save'))).toEqual(saved)
})

test('a window that gets the focus shows a model changed in another window', async () => {
  serveModels(backend, [], { providerId: 'ollama', modelId: 'qwen' })
  const context = openWindow()
  await waitFor(() => expect(context().currentModel).toBe('qwen'))
  // Only the backend's answer changes here. The window learns of it through the refresh that the
  // focus event starts.
  backend.answers[wire('defaults/read')] = () => ({ providerId: 'openai', modelId: 'gpt' })
  act(() => void window.dispatchEvent(new Event('focus')))
  await waitFor(() => expect(context().currentModel).toBe('gpt'))
})

const session: SessionRecord = {
  id: 's',
  name: '',
  working_dir: '/',
  created_at: '',
  updated_at: '',
  message_count: 0,
  extension_data: {},
  provider_name: 'ollama',
  model_config: { model_name: 'qwen', toolshim: true },
}

test("changing a chat's model leaves the default alone and shows what the backend reports", async () => {
  serveModels(backend, [], { providerId: 'ollama', modelId: 'qwen' })
  const reported = (id: string, currentValue: string) => ({ id, type: 'select', currentValue })
  // The reported model differs from the requested `gpt`, which shows that the chat's record
  // follows the report and not the request.
  backend.answers[steps] = () => ({
    configOptions: [reported('provider', 'openai'), reported('model', 'gpt-2024')],
  })
  // The chat needs a record first, as the switcher changes nothing for a session that the chat
  // store doesn't hold.
  chatStore.setSessionMetadata('s', session)
  const context = openWindow()
  await waitFor(() => expect(context().currentModel).toBe('qwen'))

  const choice = { name: 'gpt', provider: 'openai', alias: 'Fast', subtext: 'OpenAI' }
  const request_params = { thinking_effort: 'low' } as const
  await act(async () =>
    expect(await context().changeModel('s', { ...choice, request_params })).toBe(true),
  )
  // The comparison includes the order: provider, then model, then thinking effort.
  expect(backend.paramsOf(steps).map(({ configId, value }) => [configId, value])).toEqual([
    ['provider', 'openai'],
    ['model', 'gpt'],
    ['thinking_effort', 'low'],
  ])
  // `toolshim` stays true because the old model config overrides the default of false that the
  // switcher starts from.
  expect(chatStoreReader.getSnapshot('s')?.session).toMatchObject({
    provider_name: 'openai',
    model_config: { model_name: 'gpt-2024', toolshim: true },
  })
  expect(backend.paramsOf(wire('defaults/save'))).toEqual([])
  expect(context().currentModel).toBe('qwen')
  // The notice prefers the alias and the subtext to the ids `gpt` and `openai`.
  await screen.findByText('Successfully switched models -- using Fast from OpenAI')
})

test('after a change that failed halfway, the chat shows the model that the backend now uses', async () => {
  serveModels(backend, [], {})
  // The model step is answered before the thinking effort fails. So `changeModel` returns false
  // although the chat's record has already been updated.
  backend.answers[steps] = ({ configId }) => {
    if (configId === 'thinking_effort') throw new Error('Not with this model')
    return { configOptions: [{ id: 'model', type: 'select', currentValue: 'gpt' }] }
  }
  chatStore.setSessionMetadata('s', session)
  const context = openWindow()
  const request_params = { thinking_effort: 'low' } as const
  const choice = { name: 'gpt', provider: 'openai', request_params }
  await act(async () => expect(await context().changeModel('s', choice)).toBe(false))
  expect(chatStoreReader.getSnapshot('s')?.session?.model_config?.model_name).toBe('gpt')
})

test('a failed change shows the reason and keeps the old model', async () => {
  serveModels(backend, [], { providerId: 'ollama', modelId: 'qwen' })
  // The save rejects before the switcher gets to update its store, so `qwen` stays.
  backend.answers[wire('defaults/save')] = () => {
    throw new Error('The disk is full')
  }
  const context = openWindow()
  await waitFor(() => expect(context().currentModel).toBe('qwen'))
  await act(async () =>
    expect(await context().changeModel(null, { name: 'gpt', provider: 'openai' })).toBe(false),
  )
  await screen.findByText('openai/gpt failed')
  expect(context().currentModel).toBe('qwen')
})

test('a stale answer does not undo a choice', async () => {
  serveModels(backend, [], {})
  // The read on mount gets number 1 and is held back. The choice then gets number 2 and is shown,
  // so the late answer `qwen` is dropped, as 1 is less than 2.
  const answer = backend.hold(wire('defaults/read'))
  const context = openWindow()
  await waitFor(() => expect(backend.paramsOf(wire('defaults/read'))).toHaveLength(1))
  await act(() => context().changeModel(null, { name: 'gpt', provider: 'openai' }))
  await act(async () => answer({ providerId: 'ollama', modelId: 'qwen' }))
  // This doesn't touch the store itself. The round trip gives the stale answer time to get there,
  // or the check could pass too early.
  await act(() => context().getCurrentModelAndProvider())
  expect(context().currentModel).toBe('gpt')
})

test('the model shows as soon as it is known, though it is being asked for again', async () => {
  serveModels(backend, [], {})
  const answer = backend.hold(wire('defaults/read'))
  const context = openWindow()
  await waitFor(() => expect(backend.paramsOf(wire('defaults/read'))).toHaveLength(1))
  // The second read gets number 2 but is left unanswered. Since nothing has been shown yet, answer
  // 1 is compared with 0 and accepted.
  backend.hold(wire('defaults/read'))
  act(() => void context().refreshCurrentModelAndProvider())
  await act(async () => answer({ providerId: 'ollama', modelId: 'qwen' }))
  await waitFor(() => expect(context().currentModel).toBe('qwen'))
})

test('one failing provider does not affect others, and a custom one falls back on its own list', async () => {
  const custom = { providerType: 'Custom', models: [testModel('mine', true)] }
  const entries = [
    testProvider('ollama', { models: [{ ...testModel('qwen'), contextLimit: 9 }] }),
    testProvider('gone'),
    testProvider('down'),
    testProvider('custom', custom),
    testProvider('empty_custom', { providerType: 'Custom' }),
  ]
  // For a list with one id, `String` gives the id itself. Several ids in one request would give a
  // joined text such as `ollama,gone` and end in the error, so the test also requires that
  // `ollama` is asked for alone.
  backend.answers[wire('providers/list')] = ({ providerIds }) => {
    const id = String(providerIds)
    if (id === 'gone') return { entries: [] }
    if (id !== 'ollama') throw new Error('No route')
    return { entries: [entries[0]] }
  }
  const listings = await listProviderModels(entries.map(toProviderRecord))
  // An empty answer is a valid, empty list without an error. A failed request gives null and an
  // error, unless the provider is a custom one with models of its own: `custom` then shows `mine`
  // with a warning, while `empty_custom` has nothing to fall back on.
  expect(listings.map(({ models, error, warning }) => [models, error, warning])).toEqual([
    [[{ name: 'qwen', provider: 'ollama', context_limit: 9, reasoning: false }], null, null],
    [[], null, null],
    [null, expect.stringMatching(/^Failed to fetch models for down: ./), null],
    [
      [{ name: 'mine', provider: 'custom', reasoning: true }],
      null,
      'Could not fetch models from provider — showing configured models instead.',
    ],
    [null, expect.stringMatching(/^Failed to fetch models for empty_custom: ./), null],
  ])
})
