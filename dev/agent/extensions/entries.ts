import type { z } from 'zod'
import type { WireExtensionConfig } from '../../../protocol/records/extensions'
import type { RecipeExtension, recipeExtension } from '../../../protocol/records/recipeExtensions'

// Extensions have one form in files (recipes and config.yaml) and another in protocol messages.

type FileExtension = z.input<typeof recipeExtension>

export const extensionName = (extension: WireExtensionConfig): string =>
  extension.type === 'mcp' ? (extension.server.name ?? '') : extension.name

export const extensionKey = (name: string): string => name.replace(/\s+/g, '').toLowerCase()

export function toFileExtension(extension: WireExtensionConfig): FileExtension {
  if (extension.type !== 'mcp') return extension
  const { type: _, server, envKeys, clientId, clientSecretKey, ...shared } = extension
  if ('command' in server && server.command !== undefined) {
    const { name, command, args, env } = server
    return {
      ...shared,
      type: 'stdio',
      name,
      cmd: command,
      args,
      envs: toMap(env),
      env_keys: envKeys,
    }
  }
  if ('url' in server && server.url !== undefined) {
    return {
      ...shared,
      type: 'streamable_http',
      name: server.name,
      uri: server.url,
      headers: toMap(server.headers),
      env_keys: envKeys,
      client_id: clientId,
      client_secret_key: clientSecretKey,
    }
  }
  throw new Error(`The extension "${extensionName(extension)}" has neither a command nor a URL`)
}

export function toWireExtension(extension: RecipeExtension): WireExtensionConfig {
  const { name, description, bundled, available_tools } = extension
  const shared = { description, bundled, available_tools }
  switch (extension.type) {
    case 'builtin':
    case 'platform':
      return extension
    case 'stdio': {
      const { cmd, args = [], envs, env_keys, timeout } = extension
      const server = { name, command: cmd, args, env: toPairs(envs) }
      return { ...shared, type: 'mcp', server, envKeys: env_keys, timeout }
    }
    case 'streamable_http': {
      const { uri, headers, env_keys, timeout, socket, scopes } = extension
      const server = { type: 'http' as const, name, url: uri, headers: toPairs(headers) }
      return {
        ...shared,
        type: 'mcp',
        server,
        envKeys: env_keys,
        timeout,
        socket,
        clientId: extension.client_id,
        clientSecretKey: extension.client_secret_key,
        scopes,
      }
    }
  }
}

const toMap = (pairs: { name: string; value: string }[]) =>
  Object.fromEntries(pairs.map(({ name, value }) => [name, value]))

const toPairs = (map: Record<string, string> = {}) =>
  Object.entries(map).map(([name, value]) => ({ name, value }))
