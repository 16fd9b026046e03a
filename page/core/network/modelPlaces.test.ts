import { act, cleanup, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../testBackend'
import { findModelPlace, isLoopback, useWaitsForNetwork } from './modelPlaces'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  ['localhost', true],
  ['localhost:11434', true],
  ['http://127.0.0.1:1234/v1', true],
  ['http://[::1]:8080', true],
  ['https://api.example.com', false],
  ['192.168.1.20:11434', false],
  ['', false],
])('isLoopback(%j) is %s', (address, isHere) => {
  expect(isLoopback(address)).toBe(isHere)
})

const key = { name: 'OLLAMA_HOST', required: true, secret: false, default: 'localhost' }
const entry = (providerId: string, providerType: string) => ({
  providerId,
  providerName: providerId,
  description: '',
  defaultModel: 'm',
  configured: true,
  available: true,
  providerType,
  visibleInSetup: true,
  deprecated: false,
  configKeys: providerType === 'Custom' ? [] : [key],
  setupSteps: [],
  supportsRefresh: false,
  refreshing: false,
  models: [],
  stale: false,
})

function serve(value: string | null, apiUrl: string) {
  const wire = (path: string) => `_qem/unstable/providers/${path}`
  const field = { key: key.name, value, isSet: !!value, isSecret: false, required: true }
  backend.answers[wire('list')] = ({ providerIds }) => ({
    entries: [entry(`${providerIds}`, `${providerIds}` === 'mine' ? 'Custom' : 'Builtin')],
  })
  backend.answers[wire('config/read')] = () => ({ fields: [field] })
  backend.answers[wire('custom/read')] = () => ({
    provider: {
      providerId: 'mine',
      engine: 'openai_compatible',
      displayName: 'Mine',
      apiUrl,
      requiresAuth: false,
      toolshim: false,
      apiKeySet: false,
      preservesThinking: false,
    },
    editable: true,
    status: { providerId: 'mine', isConfigured: true },
  })
}

test.each([
  ['ollama', 'here', null, '', {}],
  ['ollama', 'away', 'http://gpu.example:11434', '', {}],
  ['mine', 'here', null, 'http://localhost:1234/v1', {}],
  ['mine', 'away', null, 'https://api.example.com', {}],
  ['local', 'here', null, '', {}],
  ['local', 'away', null, '', { QEM_EXTERNAL_BACKEND: true }],
])('models of %s run %s', async (provider, place, host, apiUrl, config) => {
  stubBridge()
  vi.stubGlobal('appConfig', { get: (name: keyof typeof config) => config[name] })
  serve(host, apiUrl)
  expect(await findModelPlace(provider)).toBe(place)
})

test('a chat with a local model doesn’t wait for the network', async () => {
  stubBridge()
  vi.stubGlobal('appConfig', { get: () => undefined })
  serve(null, '')
  const { result } = renderHook(() => useWaitsForNetwork('ollama'))
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  act(() => void window.dispatchEvent(new Event('offline')))
  expect(result.current).toBe(true)
  await waitFor(() => expect(result.current).toBe(false))
})
