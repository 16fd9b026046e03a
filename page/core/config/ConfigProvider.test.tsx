/*
 * Runs the configuration store and its React provider against a simulated backend that answers by
 * method name and records the requests it gets. Tests replace single answers to make a request
 * fail or to change the data, then check both the visible state and the number of requests. The
 * backend is shared, so `beforeEach` has to empty the record and restore the answers needed for
 * loading.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../testBackend'
import { ConfigProvider, useConfig } from './ConfigProvider'
import { createConfigStore } from './configStore'

const backend = createTestBackend()
// Vitest hoists this call above the imports. It can still refer to `backend`, because the inner
// function reads it only when a stream is opened.
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const methods = {
  config: '_qem/unstable/config/read-all',
  read: '_qem/unstable/config/read',
  providers: '_qem/unstable/providers/list',
  extensions: '_qem/unstable/config/extensions/list',
  remove: '_qem/unstable/config/extensions/remove',
}

const clock = { type: 'platform', name: 'clock' }

/**
 * Used as an answer, it makes the request fail.
 */
const fail = () => {
  throw new Error('Out of order')
}

beforeEach(() => {
  backend.received.length = 0
  backend.answers[methods.config] = () => ({ config: { MODE: 'auto' } })
  backend.answers[methods.providers] = () => ({ entries: [] })
  backend.answers[methods.extensions] = () => ({ extensions: [] })
  stubBridge()
  // Some tests provoke failures on purpose, and the mock keeps them out of the test output.
  vi.spyOn(console, 'error').mockReturnValue()
})

afterEach(cleanup)

test('a window without a backend sends no requests', async () => {
  const getAcpUrl = vi.fn(async () => null)
  vi.stubGlobal('hostBridge', { getAcpUrl })
  renderHook(useConfig, { wrapper: ConfigProvider })
  // Gives pending promises a chance to settle, so that a request sent after the null URL would be
  // seen below.
  await act(async () => {})
  expect(getAcpUrl).toHaveBeenCalledOnce()
  expect(backend.received).toEqual([])
})

test('what failed to load at the start is loaded again when a screen needs it', async () => {
  backend.answers[methods.providers] = fail
  const { result } = renderHook(useConfig, { wrapper: ConfigProvider })
  await waitFor(() => expect(backend.paramsOf(methods.extensions)).toHaveLength(2))
  expect(result.current).toMatchObject({ config: { MODE: 'auto' }, providersList: [] })

  // The answer is still `fail`, so this attempt fails as well, and the caller gets the empty list
  // instead of an error. Together with the attempt at the start that makes two requests.
  await act(async () => expect(await result.current.getProviders()).toEqual([]))
  expect(backend.paramsOf(methods.providers)).toHaveLength(2)
})

test('what another window has changed shows once the user returns', async () => {
  let enabled = true
  backend.answers[methods.extensions] = () => ({ extensions: [{ extension: clock, enabled }] })
  const { result } = renderHook(useConfig, { wrapper: ConfigProvider })
  // The focus event has to come after this wait, since the provider skips the refresh while its
  // list of extensions is empty.
  await waitFor(() => expect(result.current.extensionsList).toMatchObject([{ enabled: true }]))
  enabled = false
  backend.answers[methods.config] = () => ({ config: { MODE: 'chat' } })
  dispatchEvent(new Event('focus'))
  await waitFor(() =>
    expect(result.current).toMatchObject({
      config: { MODE: 'chat' },
      extensionsList: [{ enabled: false }],
    }),
  )
})

test('a second load fetches only what the first one could not', async () => {
  backend.answers[methods.extensions] = fail
  const store = createConfigStore()
  await store.load()
  expect(store.get().extensionsList).toEqual([])

  backend.answers[methods.extensions] = () => ({
    extensions: [{ extension: clock, enabled: true }],
  })
  await store.load()
  expect(store.get().extensionsList).toMatchObject([clock])
  // Both were answered during the first load, so their counts stay at one after the second.
  expect(backend.paramsOf(methods.config)).toHaveLength(1)
  expect(backend.paramsOf(methods.providers)).toHaveLength(1)
})

test('the extensions do not wait for the providers', async () => {
  // With this answer held back, `load` can't be awaited. If `getExtensions` depended on the
  // providers, the test would time out.
  backend.hold(methods.providers)
  backend.answers[methods.extensions] = () => ({
    extensions: [{ extension: clock, enabled: true }],
  })
  const { operations, load } = createConfigStore()
  void load()
  expect(await operations.getExtensions()).toMatchObject([clock])
})

test('an extension is saved and removed under its own key, even if the backend names none', async () => {
  const tool = { type: 'stdio' as const, name: 'tool', cmd: 'uvx', enabled: true }
  backend.answers[methods.extensions] = () => ({
    extensions: [
      {
        extension: { type: 'mcp', server: { name: 'tool', command: 'uvx', args: [], env: [] } },
        enabled: true,
      },
    ],
  })
  const { operations } = createConfigStore()
  await operations.replaceExtension(tool, { ...tool, description: 'New' }, true)
  // The name is unchanged, so saving must not be followed by a removal, which would delete the
  // entry just written.
  expect(backend.paramsOf(methods.remove)).toEqual([])
  await operations.removeExtension('tool', 'tool2')
  // The second argument is sent as the key, not the name 'tool'.
  expect(backend.paramsOf(methods.remove)).toEqual([{ configKey: 'tool2' }])
})

test('a failed read returns null, unless the caller asks for the error', async () => {
  backend.answers[methods.read] = fail
  const { operations } = createConfigStore()
  expect(await operations.read('MODE')).toBeNull()
  await expect(operations.read('MODE', false, { throwOnError: true })).rejects.toThrow()
})

test('the configuration is only available inside its provider', () => {
  // Without the wrapper, the context has its default value null.
  expect(() => renderHook(useConfig)).toThrow('useConfig must be used within a ConfigProvider')
})
