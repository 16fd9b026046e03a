import { z } from 'zod'
import { count } from '../kinds'

/** A known model service, used as the template for a custom provider. */
export const providerCatalogEntry = z.object({
  providerId: z.string(),
  name: z.string(),
  format: z.string(),
  apiUrl: z.string(),
  modelCount: count,
  docUrl: z.string(),
  envVar: z.string(),
})
export type ProviderCatalogEntry = z.output<typeof providerCatalogEntry>

const modelCapabilities = z.object({
  toolCall: z.boolean(),
  reasoning: z.boolean(),
  attachment: z.boolean(),
  temperature: z.boolean(),
})
export type ModelCapabilities = z.output<typeof modelCapabilities>

const catalogModel = z.object({
  id: z.string(),
  name: z.string(),
  contextLimit: count,
  capabilities: modelCapabilities,
  deprecated: z.boolean(),
})
export type CatalogModel = z.output<typeof catalogModel>

export const providerCatalogTemplate = z.object({
  providerId: z.string(),
  name: z.string(),
  format: z.string(),
  apiUrl: z.string(),
  models: z.array(catalogModel),
  supportsStreaming: z.boolean(),
  envVar: z.string(),
  docUrl: z.string(),
})
export type ProviderCatalogTemplate = z.output<typeof providerCatalogTemplate>

const setupField = z.object({
  key: z.string(),
  label: z.string(),
  secret: z.boolean(),
  required: z.boolean(),
  placeholder: z.string().nullish(),
  defaultValue: z.string().nullish(),
})
export type SetupField = z.output<typeof setupField>

export const setupProviderEntry = z.object({
  providerId: z.string(),
  name: z.string(),
  description: z.string(),
  category: z.enum(['agent', 'model']),
  acp: z.boolean().default(false),
  setupMethod: z.enum([
    'none',
    'single_api_key',
    'config_fields',
    'host_with_oauth_fallback',
    'oauth_browser',
    'oauth_device_code',
    'cloud_credentials',
    'local',
    'cli_auth',
  ]),
  nativeConnectQuery: z.string().nullish(),
  fields: z.array(setupField).default([]),
  binaryName: z.string().nullish(),
  docUrl: z.string().nullish(),
  group: z.enum(['default', 'additional']),
  showOnlyWhenInstalled: z.boolean(),
  aliases: z.array(z.string()).default([]),
  supportsInstall: z.boolean(),
  supportsAuth: z.boolean(),
  supportsAuthStatus: z.boolean(),
})
export type SetupProviderEntry = z.output<typeof setupProviderEntry>
