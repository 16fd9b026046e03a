import { vi } from 'vitest'
import type { McpAdapterSelfTest } from '../../../bridge/records/backend'
import {
  type ConfiguredExtension,
  type ExtensionConfig,
  normalizeExtensionKey,
} from '../../core/extensions/extensionConfig'

export const server = 'https://aqo.test'
export const entryOf = (pkg: string, version: string) =>
  `/data/mcp/${pkg}/${version}/package/server.js`

/** An extension as this application installs it. */
export const installed = (
  pkg: 'aqo-mcp' | 'hox-mcp',
  version: string,
  more: object = {},
): ConfiguredExtension => {
  const name = pkg === 'aqo-mcp' ? 'Kestro AQO' : 'Kestro HOX'
  const launch = { cmd: '/node', args: [entryOf(pkg, version)] }
  return {
    type: 'stdio',
    name,
    configKey: normalizeExtensionKey(name),
    enabled: true,
    ...launch,
    ...more,
  }
}

/** Keeps the configured extensions in memory, in place of a backend. */
export function createConfig(extensions: ConfiguredExtension[]) {
  const keyOf = ({ name }: ExtensionConfig) => normalizeExtensionKey(name)
  return {
    extensions,
    getExtensions: async () => [...extensions],
    async addExtension(_name: string, config: ExtensionConfig, enabled: boolean) {
      extensions.push({ ...config, enabled, configKey: keyOf(config) })
    },
    async replaceExtension(old: ConfiguredExtension, config: ExtensionConfig, enabled: boolean) {
      extensions.splice(extensions.indexOf(old), 1, {
        ...config,
        enabled,
        configKey: keyOf(config),
      })
    },
    async setExtensionEnabled(key: string, enabled: boolean) {
      for (const extension of extensions)
        if (extension.configKey === key) extension.enabled = enabled
    },
  }
}

interface Site {
  /** Versions that the server publishes; none when it can't be reached. */
  published?: { aqoMcp?: string; hoxMcp?: string }
  /** Paths of programs that exit at once. */
  broken?: string[]
}

/** Stubs a host that installs what the server publishes. */
export function stubAdapterHost({ published = {}, broken = [] }: Site = {}) {
  const { aqoMcp, hoxMcp } = published
  const packages = [`aqo-mcp-${aqoMcp}.tgz`, `hox-mcp-${hoxMcp}.tgz`]
  const bridge = {
    getVersion: () => '4.0.0',
    aqoMcpDistManifest: async () => published,
    aqoMcpDistHead: async (url: string) => packages.some((name) => url.endsWith(`/${name}`)),
    mcpAdapterEnsure: vi.fn(async ({ pkg, version }: { pkg: string; version: string }) => {
      return { entry: entryOf(pkg, version), node: '/node', envs: {}, rewired: [] }
    }),
    mcpAdapterSelfTest: vi.fn(async ({ cmd, args }: McpAdapterSelfTest) => {
      const starts = cmd === '/node' && !broken.includes(args[0] ?? '')
      return starts
        ? { ok: true, tools: ['whoami'], ms: 1 }
        : { ok: false, tools: [], errorCode: 'exited', detail: 'Broken', ms: 1 }
    }),
    aqoCatalogGet: async () => null,
    aqoCatalogSet: async () => true,
  }
  vi.stubGlobal('hostBridge', bridge)
  return bridge
}
