import type {
  ConfigExtensionEntry,
  WireExtensionConfig,
} from '../../../protocol/records/extensions'
import type { RecipeExtension } from '../../../protocol/records/recipeExtensions'

/**
 * An extension: a tool server or a tool set of the backend, as screens, forms and recipes use it.
 */
export type ExtensionConfig = RecipeExtension & {
  /** Notes from the install link; never sent to the backend. */
  installation_notes?: string
}

/** An extension in the backend's configuration. New chats start with the enabled ones. */
export type ConfiguredExtension = ExtensionConfig &
  Pick<ConfigExtensionEntry, 'enabled' | 'configKey'>

export const wireExtensionName = (extension: WireExtensionConfig): string | undefined =>
  extension.type === 'mcp' ? extension.server.name : extension.name

/** The key that the backend derives from an extension's name. */
export const normalizeExtensionKey = (name: string): string => name.replace(/\s/g, '').toLowerCase()

type Pair = { name: string; value: string }
const toMap = (pairs: Pair[] = []) =>
  Object.fromEntries(pairs.map(({ name, value }) => [name, value]))
const toPairs = (map: Record<string, string> = {}): Pair[] =>
  Object.entries(map).map(([name, value]) => ({ name, value }))

type Shared = Pick<WireExtensionConfig, 'description' | 'bundled' | 'available_tools'>

/** An empty list of tools means all tools, as does a missing one. */
const toShared = ({ description, bundled, available_tools }: Shared): Shared => ({
  description: description ?? '',
  bundled,
  available_tools: available_tools?.length ? available_tools : undefined,
})

/** Undefined for a kind of extension that this application doesn't know. */
export function fromWireExtensionConfig(wire: WireExtensionConfig): ExtensionConfig | undefined {
  const shared = toShared(wire)
  if (wire.type !== 'mcp') return { ...wire, ...shared }
  const { server, envKeys: env_keys = [], timeout } = wire
  if ('command' in server) {
    const { name, command: cmd, args, env } = server
    return { type: 'stdio', name, cmd, args, envs: toMap(env), env_keys, timeout, ...shared }
  }
  if ('url' in server) {
    return {
      type: 'streamable_http',
      name: server.name,
      uri: server.url,
      headers: toMap(server.headers),
      env_keys,
      timeout,
      socket: wire.socket,
      client_id: wire.clientId,
      client_secret_key: wire.clientSecretKey,
      scopes: wire.scopes ?? [],
      ...shared,
    }
  }
  return undefined
}

export function toWireExtensionConfig(config: ExtensionConfig): WireExtensionConfig {
  const { name } = config
  const shared = toShared(config)
  switch (config.type) {
    case 'builtin': {
      const { type, display_name, timeout } = config
      return { type, name, display_name, timeout, ...shared }
    }
    case 'platform':
      return { type: config.type, name, display_name: config.display_name, ...shared }
    case 'stdio': {
      const { cmd: command, args = [], envs, env_keys: envKeys = [], timeout } = config
      const server = { name, command, args, env: toPairs(envs) }
      return { type: 'mcp', server, envKeys, timeout, ...shared }
    }
    case 'streamable_http': {
      const { uri: url, headers, env_keys: envKeys = [], timeout, socket, scopes = [] } = config
      return {
        type: 'mcp',
        server: { type: 'http', name, url, headers: toPairs(headers) },
        envKeys,
        timeout,
        socket,
        clientId: config.client_id,
        clientSecretKey: config.client_secret_key,
        scopes,
        ...shared,
      }
    }
    default: {
      // The type may be unknown, as some definitions come from outside, such as from a market.
      const { type }: { type: string } = config
      throw new Error(`Unsupported extension type for ACP: ${type}`)
    }
  }
}
