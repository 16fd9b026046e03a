/*
 * Builds provider data for tests and imitates the backend and the host window. The builders fill
 * in plain defaults and spread `change` last, so a test names only the fields it cares about.
 * serveModels and stubHost keep what is saved in variables that their handlers share, so a later
 * read returns what an earlier save wrote.
 */
import { render } from '@testing-library/react'
import type { ReactElement } from 'react'
import { IntlProvider } from 'react-intl'
import { vi } from 'vitest'
import type { WindowConfig } from '../../bridge/windowConfig'
import type {
  ProviderEntry,
  ProviderKeySpec,
  ProviderModelEntry,
} from '../../protocol/records/providers'
import { ConfigProvider } from '../core/config/ConfigProvider'
import { type createTestBackend, stubBridge } from '../core/testBackend'
import { ModelAndProviderProvider } from './currentModel/ModelAndProviderProvider'

export const testModel = (id: string, reasoning = false): ProviderModelEntry => ({
  id,
  name: id,
  reasoning,
  recommended: false,
})

export const testKey = (name: string, change: Partial<ProviderKeySpec> = {}): ProviderKeySpec => ({
  name,
  required: false,
  secret: false,
  default: null,
  oauthFlow: false,
  deviceCodeFlow: false,
  primary: false,
  ...change,
})

/**
 * The shown name is the id in capitals: 'copilot' becomes COPILOT. Lists such as configKeys or
 * models are replaced whole by `change`, not merged.
 */
export const testProvider = (
  providerId: string,
  change: Partial<ProviderEntry> = {},
): ProviderEntry => ({
  providerId,
  providerName: providerId.toUpperCase(),
  description: '',
  defaultModel: '',
  configured: true,
  available: true,
  acp: false,
  providerType: 'Builtin',
  visibleInSetup: true,
  deprecated: false,
  configKeys: [],
  setupSteps: [],
  supportsRefresh: false,
  refreshing: false,
  models: [],
  stale: false,
  ...change,
})

/**
 * Makes the test backend serve these providers, and keep defaults, preferences and configuration.
 */
export function serveModels(
  { answers, received }: ReturnType<typeof createTestBackend>,
  providers: ProviderEntry[],
  defaults: { providerId?: string | null; modelId?: string | null },
) {
  const wire = (path: string) => `_qem/unstable/${path}`
  // Returned to the caller as the same object that the handlers use, so a test can fill it
  // beforehand or inspect it after a save.
  const config: Record<string, unknown> = {}
  let stored = defaults
  let preferences: unknown = []
  // Emptied in place, because the backend holds this same array.
  received.length = 0
  // Without an array of ids all providers are returned; with ['a'] only provider a, and with an
  // empty array none.
  answers[wire('providers/list')] = ({ providerIds }) => ({
    entries: providers.filter(
      ({ providerId }) => !Array.isArray(providerIds) || providerIds.includes(providerId),
    ),
  })
  answers[wire('defaults/read')] = () => stored
  // Replaces the defaults whole: after a save with only a modelId, a read has no providerId.
  answers[wire('defaults/save')] = (params) => {
    stored = params
    return params
  }
  answers[wire('preferences/read')] = () => ({ values: preferences })
  answers[wire('preferences/save')] = ({ values }) => {
    preferences = values
    return {}
  }
  answers[wire('config/read-all')] = () => ({ config })
  answers[wire('config/read')] = ({ key }) => ({ value: config[String(key)] })
  answers[wire('config/upsert')] = ({ key, value }) => {
    config[String(key)] = value
  }
  answers[wire('config/remove')] = ({ key }) => {
    delete config[String(key)]
  }
  answers[wire('config/extensions/list')] = () => ({ extensions: [] })
  return config
}

/** Stubs the window's configuration and the application's settings. Returns the stored settings. */
export function stubHost(config: WindowConfig = {}, settings: Record<string, unknown> = {}) {
  // The value is looked up at each call, so changes a test makes to `config` later are seen.
  vi.stubGlobal('appConfig', { get: (key: keyof WindowConfig) => config[key] })
  const listeners = new Set<(change: { key: string; value: unknown }) => void>()
  // Replaces two functions on the stubbed bridge. setSetting writes to the object that the caller
  // passed in, which is also the one returned.
  Object.assign(stubBridge(settings), {
    setSetting: async (key: string, value: unknown) => {
      settings[key] = value
      // Told after the value is stored, so a listener that reads the settings finds the new one.
      for (const tell of listeners) tell({ key, value })
    },
    onSettingsChanged: (listener: (change: { key: string; value: unknown }) => void) => {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  })
  return settings
}

export const renderWithModels = (children: ReactElement) =>
  render(
    <IntlProvider locale="en">
      <ConfigProvider>
        <ModelAndProviderProvider>{children}</ModelAndProviderProvider>
      </ConfigProvider>
    </IntlProvider>,
  )
