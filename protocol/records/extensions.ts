import { z } from 'zod'
import { count } from '../kinds'

const nameValue = z.object({ name: z.string(), value: z.string() })

const commandServer = z.object({
  name: z.string(),
  command: z.string(),
  args: z.array(z.string()).default([]),
  env: z.array(nameValue).default([]),
})

const httpServer = z.object({
  type: z.string().optional(),
  name: z.string(),
  url: z.string(),
  headers: z.array(nameValue).default([]),
})

/** Fallback for servers of an unknown kind: one such entry must not fail the whole list. */
const unknownServer = z.object({ name: z.string().optional().catch(undefined) })

/** The member `command` or `url` tells the kinds apart. */
const mcpServerSpec = z.union([commandServer, httpServer, unknownServer])
export type McpServerSpec = z.output<typeof mcpServerSpec>

const shared = {
  description: z.string().nullish(),
  bundled: z.boolean().nullish(),
  available_tools: z.array(z.string()).nullish(),
}

const builtinExtension = z.object({
  type: z.literal('builtin'),
  name: z.string(),
  display_name: z.string().nullish(),
  timeout: count.nullish(),
  ...shared,
})

const platformExtension = z.object({
  type: z.literal('platform'),
  name: z.string(),
  display_name: z.string().nullish(),
  ...shared,
})

const mcpExtension = z.object({
  type: z.literal('mcp'),
  server: mcpServerSpec,
  timeout: count.nullish(),
  envKeys: z.array(z.string()).optional(),
  socket: z.string().nullish(),
  clientId: z.string().nullish(),
  clientSecretKey: z.string().nullish(),
  scopes: z.array(z.string()).optional(),
  ...shared,
})

export const wireExtensionConfig = z.discriminatedUnion('type', [
  builtinExtension,
  platformExtension,
  mcpExtension,
])
export type WireExtensionConfig = z.output<typeof wireExtensionConfig>

export const configExtensionEntry = z.object({
  extension: wireExtensionConfig,
  enabled: z.boolean(),
  configKey: z.string().nullish(),
})
export type ConfigExtensionEntry = z.output<typeof configExtensionEntry>

export const sessionExtensionEntry = z.object({
  extension: wireExtensionConfig,
  extensionKey: z.string(),
})
export type SessionExtensionEntry = z.output<typeof sessionExtensionEntry>
