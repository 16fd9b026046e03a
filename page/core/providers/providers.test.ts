import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createExtensionClient } from '../acp/extensionClient'
import { createTestBackend, stubBridge } from '../testBackend'
import { checkProvider, requireAcceptedKey, waitForProviderRefresh } from './checkProvider'
import { createCustomProvider } from './customProviders'
import { readThinkingEffort } from './models'
import { fetchProviderModels, getProvider } from './providers'
import { setSessionModelConfig } from './sessionModel'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`

const entry = {
  providerId: 'ollama',
  providerName: 'Ollama',
  description: 'Open models on this machine',
  defaultModel: 'qwen3',
  configured: true,
  available: true,
  providerType: 'Builtin',
  visibleInSetup: true,
  deprecated: false,
  configKeys: [{ name: 'OLLAMA_HOST', required: true, secret: false, oauthFlow: true }],
  setupSteps: [],
  supportsRefresh: true,
  refreshing: false,
  models: [{ id: 'qwen3', name: 'Qwen 3', contextLimit: 40_960, reasoning: null }],
  stale: false,
}
const listing = (change: object) => () => ({ entries: [{ ...entry, ...change }] })

beforeEach(() => {
  stubBridge()
  backend.received.length = 0
  backend.answers[wire('providers/list')] = listing({})
})

test('the record of a provider as used by the screens', async () => {
  const { metadata, ...provider } = await getProvider('ollama')
  expect(provider).toMatchObject({ name: 'ollama', last_refresh_error: null, uses_acp: false })
  expect(metadata).toMatchObject({
    display_name: 'Ollama',
    config_keys: [
      { name: 'OLLAMA_HOST', default: null, oauth_flow: true, device_code_flow: false },
    ],
    known_models: [{ name: 'qwen3', context_limit: 40_960 }],
  })
  await expect(getProvider('none')).rejects.toThrow('Unknown provider: none')
  expect(await fetchProviderModels('none')).toEqual([])
})

describe('checking a provider', () => {
  const ready = wire('providers/readiness/check')
  const refresh = wire('providers/inventory/refresh')
  beforeEach(() => {
    backend.answers[ready] = () => ({ providerId: 'ollama', ready: true })
    backend.answers[refresh] = () => ({ started: [] })
  })

  test.each([
    [{ available: false }, {}, { connectionChecked: false, readinessError: null }, []],
    [{}, { ready: false }, { readinessError: 'Provider is not ready' }, [ready]],
    [{}, { ready: false, error: 'No key' }, { readinessError: 'No key' }, [ready]],
    [{ supportsRefresh: false }, {}, { readinessError: null }, [ready]],
    [{}, {}, { connectionChecked: true, readinessError: null }, [ready, refresh]],
  ])('%j that answers %j', async (provider, answer, outcome, asked) => {
    backend.answers[wire('providers/list')] = listing(provider)
    backend.answers[ready] = () => ({ providerId: 'ollama', ready: true, ...answer })
    expect(await checkProvider('ollama')).toMatchObject(outcome)
    const methods = backend.received.map(([method]) => method)
    expect(methods.filter((method) => !method.endsWith('/list'))).toEqual(asked)
  })

  test('stops when it is aborted', async () => {
    const gone = new AbortController()
    backend.answers[ready] = () => {
      gone.abort()
      return { providerId: 'ollama', ready: true }
    }
    await expect(checkProvider('ollama', gone.signal)).rejects.toMatchObject({
      name: 'AbortError',
      message: 'The operation was aborted',
    })
    expect(backend.paramsOf(refresh)).toEqual([])
  })
})

describe('waiting for a refresh', () => {
  const skipped = (reason: 'already_refreshing' | 'not_configured') => ({
    started: [],
    skipped: [{ providerId: 'ollama', reason }],
  })
  /** A backend that has finished refreshing after this many requests. */
  function refreshingFor(polls: number) {
    const request = vi.fn(async () => listing({ refreshing: request.mock.calls.length <= polls })())
    return { request, handle: { qem: createExtensionClient({ request }) } }
  }
  beforeEach(() => {
    vi.useFakeTimers()
    return () => vi.useRealTimers()
  })

  test.each([
    [{ started: ['ollama'], skipped: [] }, 299, 'ollama'],
    [{ started: ['ollama'], skipped: [] }, 300, 'Timed out while checking Ollama'],
    [skipped('already_refreshing'), 5, 'ollama'],
    [skipped('not_configured'), 0, 'ollama'],
    [skipped('not_configured'), 1, 'Timed out while checking Ollama'],
  ])('%j that takes %i polls: %s', async (outcome, polls, end) => {
    const { handle } = refreshingFor(polls)
    const waited = waitForProviderRefresh(handle, 'ollama', outcome).then(
      ({ name }) => name,
      (error: Error) => error.message,
    )
    await vi.advanceTimersByTimeAsync(30_000)
    expect(await waited).toBe(end)
  })

  test('stops when it is aborted', async () => {
    const { handle, request } = refreshingFor(9)
    const gone = new AbortController()
    const outcome = skipped('already_refreshing')
    const waited = waitForProviderRefresh(handle, 'ollama', outcome, gone.signal)
    const refused = expect(waited).rejects.toThrow('The operation was aborted')
    await vi.advanceTimersByTimeAsync(50)
    gone.abort()
    await refused
    expect(request).toHaveBeenCalledOnce()
  })
})

test('a session changes its model step by step and reports what it uses after each', async () => {
  const select = (id: string, currentValue: unknown) => ({ id, type: 'select', currentValue })
  backend.answers['session/set_config_option'] = ({ configId }) => ({
    configOptions:
      configId === 'provider'
        ? [select('provider', 'ollama'), select('model', 'qwen3')]
        : [null, { id: 'model', type: 'boolean', currentValue: true }, select('provider', 7)],
  })
  const onChange = vi.fn()
  await setSessionModelConfig('s', { providerId: 'ollama', modelId: '' }, onChange)
  expect(onChange.mock.calls).toEqual([[{ providerId: 'ollama', modelId: 'qwen3' }]])
  const chosen = { providerId: 'ollama', modelId: 'llama', thinkingEffort: 'high' }
  onChange.mockClear()
  await setSessionModelConfig('s', chosen, onChange)
  // The agent doesn't say which model it has accepted.
  expect(onChange.mock.calls).toEqual([
    [{ providerId: 'ollama', modelId: 'qwen3' }],
    [{ modelId: 'llama' }],
    [{}],
  ])
  const steps = backend.paramsOf('session/set_config_option')
  expect(steps.map(({ configId, value }) => [configId, value])).toEqual([
    ['provider', 'ollama'],
    ['provider', 'ollama'],
    ['model', 'llama'],
    ['thinking_effort', 'high'],
  ])
})

test('an empty key keeps the stored one, and a provider needs a key by default', async () => {
  const status = { providerId: 'custom_mine', isConfigured: true }
  backend.answers[wire('providers/custom/create')] = () => ({
    providerId: 'custom_mine',
    status,
    refresh: { started: [] },
  })
  const created = await createCustomProvider({
    engine: 'openai',
    display_name: 'Mine',
    api_url: 'http://127.0.0.1:9',
    api_key: '',
    models: ['mine'],
    toolshim: false,
  })
  expect(created).toEqual({ provider_name: 'custom_mine' })
  expect(backend.paramsOf(wire('providers/custom/create'))).toEqual([
    expect.objectContaining({ displayName: 'Mine', apiKey: null, requiresAuth: true }),
  ])
})

test.each([
  ['high', 'high'],
  [3, null],
])('the stored effort %j reads as %j', async (value, effort) => {
  backend.answers[wire('preferences/read')] = () => ({
    values: [{ key: 'qemThinkingEffort', value }],
  })
  expect(await readThinkingEffort()).toBe(effort)
})

test.each([
  ['Authentication failed: 401 Unauthorized', false],
  ['API key not valid. Please pass a valid API key.', false],
  ['invalid x-api-key', false],
  ['Your token has expired', false],
  ['error sending request: connection refused', true],
  ['404 Not Found', true],
  ['403: a restricted API key needs the scope "models"', true],
])('a provider that answers "%s" accepts the key: %s', async (lastRefreshError, isAccepted) => {
  backend.answers[wire('providers/list')] = listing({ lastRefreshError })
  const answer = requireAcceptedKey('ollama')
  await (isAccepted ? answer : expect(answer).rejects.toThrow(lastRefreshError))
})
