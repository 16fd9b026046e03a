import { compareAdapterVersions } from '../../../bridge/versions'
import type { ConfiguredExtension, ExtensionConfig } from '../../core/extensions/extensionConfig'

/** Adapters are the MCP servers through which the agent reaches the two platforms. */
export const allAdapters = ['aqo-mcp', 'hox-mcp'] as const
export type AdapterPackage = (typeof allAdapters)[number]

interface Adapter {
  extensionName: string
  description: string
  /** Version to install when the server names none. */
  builtInVersion: string
  /** Lower versions are another program of the same name. */
  firstVersion: string
}

export const adapterPackages: Record<AdapterPackage, Adapter> = {
  'aqo-mcp': {
    extensionName: 'Kestro AQO',
    description:
      'Kestro AQO MCP adapter (qem-host only): server-hosted skills via skill_list / skill_run',
    builtInVersion: '0.2.11',
    firstVersion: '0.0.0',
  },
  'hox-mcp': {
    extensionName: 'Kestro HOX',
    description:
      'Kestro HOX v3 (YRK) field-delivery MCP adapter (qem-host only): connect a Context Service, query metrics with full audit trail, run attribution and anomaly scans, dry-run and execute actions with human-in-the-loop, publish portals, inspect and command devices.',
    builtInVersion: '1.14.0',
    firstVersion: '1.0.0',
  },
}

/** Command that starts an installed adapter. */
export interface AdapterLaunch {
  cmd: string
  args: string[]
  envs: Record<string, string>
}

type AqoExtensionDefinition = Extract<ExtensionConfig, { type: 'stdio' }>
export type AdapterExtension = Extract<ConfiguredExtension, { type: 'stdio' }>

/** The adapter as an extension. The backend fills in server and token from its secrets. */
export function adapterExtension(
  pkg: AdapterPackage,
  { cmd, args, envs }: AdapterLaunch,
): AqoExtensionDefinition {
  const { extensionName, description } = adapterPackages[pkg]
  return {
    name: extensionName,
    description,
    type: 'stdio',
    cmd,
    args,
    envs: { ...envs, AQO_API_URL: '', AQO_API_TOKEN: '' },
    env_keys: ['AQO_API_URL', 'AQO_API_TOKEN'],
    timeout: 300,
  }
}

export const findAdapterExtension = (
  extensions: readonly ConfiguredExtension[],
  pkg: AdapterPackage,
): AdapterExtension | undefined =>
  extensions.find(
    (extension): extension is AdapterExtension =>
      extension.type === 'stdio' && (extension.args ?? []).some((arg) => arg.includes(pkg)),
  )

/** Version that an extension starts, from an installed folder's path or a package's address. */
export function adapterVersion(args: readonly string[] = [], pkg: AdapterPackage) {
  const named = new RegExp(
    `${pkg}-(\\d+\\.\\d+\\.\\d+)\\.tgz$|(?:^|[\\\\/])${pkg}[\\\\/]+(\\d+\\.\\d+\\.\\d+)(?:[\\\\/]|$)`,
  )
  for (const arg of args) {
    const [, packed, installed] = named.exec(arg) ?? []
    if (packed || installed) return packed ?? installed
  }
  return undefined
}

/** True for an older program of the same name: hox-mcp below 1.0.0 or without a version. */
export function isLegacyAdapter({ args }: Pick<AdapterExtension, 'args'>, pkg: AdapterPackage) {
  const { firstVersion } = adapterPackages[pkg]
  return compareAdapterVersions(adapterVersion(args, pkg) ?? '0', firstVersion) < 0
}
