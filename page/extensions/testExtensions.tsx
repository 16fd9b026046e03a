import { render } from '@testing-library/react'
import type { ReactElement } from 'react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { vi } from 'vitest'
import type { WindowConfig } from '../../bridge/windowConfig'
import type { ConfigExtensionEntry, WireExtensionConfig } from '../../protocol/records/extensions'
import { ConfigProvider } from '../core/config/ConfigProvider'
import { builtinExtensionTable } from '../core/extensions/builtinExtensions'
import {
  normalizeExtensionKey,
  toWireExtensionConfig,
  wireExtensionName,
} from '../core/extensions/extensionConfig'
import { type createTestBackend, stubBridge } from '../core/testBackend'
import { Toasts } from '../ui/toasts/Toasts'

const wire = (path: string) => `_qem/unstable/${path}`

const keyOf = (extension: WireExtensionConfig) =>
  normalizeExtensionKey(wireExtensionName(extension) ?? '')

export const command = (name: string, envKeys: string[] = []): WireExtensionConfig => ({
  type: 'mcp',
  server: { name, command: 'npx', args: [name], env: [] },
  envKeys,
})

/** Simulates a backend with the built-in extensions and these ones. */
export function serveExtensions(
  { answers, received }: ReturnType<typeof createTestBackend>,
  own: WireExtensionConfig[],
) {
  const entries = new Map<unknown, ConfigExtensionEntry>()
  const put = (extension: WireExtensionConfig, enabled: boolean) =>
    entries.set(keyOf(extension), { extension, enabled, configKey: keyOf(extension) })
  for (const extension of [...builtinExtensionTable.map(toWireExtensionConfig), ...own])
    put(extension, true)
  received.length = 0
  Object.assign(answers, {
    [wire('config/read-all')]: () => ({ config: {} }),
    [wire('providers/list')]: () => ({ entries: [] }),
    [wire('config/upsert')]: () => ({}),
    [wire('config/extensions/list')]: () => ({ extensions: [...entries.values()] }),
    [wire('config/extensions/add')]: (params: {
      extension: WireExtensionConfig
      enabled: boolean
    }) => put(params.extension, params.enabled),
    [wire('config/extensions/remove')]: ({ configKey }: { configKey: string }) =>
      entries.delete(configKey),
    [wire('config/extensions/set-enabled')]: (params: { configKey: string; enabled: boolean }) =>
      Object.assign(entries.get(params.configKey) ?? {}, { enabled: params.enabled }),
  })
  return {
    /** Adds or changes an extension, as another window or the agent would. */
    put,
    /** Changes received by the backend, in order. */
    changes: () =>
      received
        .filter(([method]) => /config\/(upsert|extensions\/(add|remove))$/.test(method))
        .map(([method, params]) => [method.replace(wire('config/'), ''), params]),
  }
}

/** Stubs the host. Returns a function that sends an event to the page. */
export function stubHost(config: WindowConfig = {}) {
  const listeners = new Map<string, (event: unknown, ...values: string[]) => void>()
  vi.stubGlobal('appConfig', { get: (key: keyof WindowConfig) => config[key] })
  Object.assign(stubBridge(), {
    platform: 'linux',
    on: (name: string, listener: () => void) => listeners.set(name, listener),
    off: () => {},
    onSettingsChanged: () => () => {},
    logInfo: () => {},
  })
  return (name: string, value: string): void => {
    listeners.get(name)?.({}, value)
  }
}

export const renderInWindow = (children: ReactElement) =>
  render(
    <IntlProvider locale="en">
      <ConfigProvider>
        <MemoryRouter>
          <Toasts />
          {children}
        </MemoryRouter>
      </ConfigProvider>
    </IntlProvider>,
  )
