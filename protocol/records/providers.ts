import { z } from 'zod'
import { count } from '../kinds'

export const providerKeySpec = z.object({
  name: z.string(),
  required: z.boolean(),
  secret: z.boolean(),
  default: z.string().nullable().default(null),
  oauthFlow: z.boolean().default(false),
  deviceCodeFlow: z.boolean().default(false),
  primary: z.boolean().default(false),
})
export type ProviderKeySpec = z.output<typeof providerKeySpec>

const providerModelEntry = z.object({
  id: z.string(),
  name: z.string(),
  family: z.string().nullish(),
  contextLimit: count.nullish(),
  reasoning: z.boolean().nullish(),
  recommended: z.boolean().default(false),
})
export type ProviderModelEntry = z.output<typeof providerModelEntry>

export const providerEntry = z.object({
  providerId: z.string(),
  providerName: z.string(),
  description: z.string(),
  defaultModel: z.string(),
  configured: z.boolean(),
  available: z.boolean(),
  providerType: z.string(),
  acp: z.boolean().default(false),
  visibleInSetup: z.boolean(),
  deprecated: z.boolean(),
  replacement: z.string().nullish(),
  configKeys: z.array(providerKeySpec),
  setupSteps: z.array(z.string()),
  supportsRefresh: z.boolean(),
  refreshing: z.boolean(),
  models: z.array(providerModelEntry),
  lastUpdatedAt: z.string().nullish(),
  lastRefreshAttemptAt: z.string().nullish(),
  lastRefreshError: z.string().nullish(),
  stale: z.boolean(),
})
export type ProviderEntry = z.output<typeof providerEntry>

export const providerStatus = z.object({ providerId: z.string(), isConfigured: z.boolean() })
export type ProviderStatus = z.output<typeof providerStatus>

const refreshSkip = z.object({
  providerId: z.string(),
  reason: z.enum([
    'unknown_provider',
    'not_configured',
    'does_not_support_refresh',
    'already_refreshing',
  ]),
})
export type RefreshSkip = z.output<typeof refreshSkip>

export const refreshOutcome = z.object({
  started: z.array(z.string()),
  skipped: z.array(refreshSkip).default([]),
})
export type RefreshOutcome = z.output<typeof refreshOutcome>

export const providerConfigField = z.object({
  key: z.string(),
  value: z.string().nullable().default(null),
  isSet: z.boolean(),
  isSecret: z.boolean(),
  required: z.boolean(),
})
export type ProviderConfigField = z.output<typeof providerConfigField>

export const providerCredential = z.object({
  id: z.string(),
  provider: z.string(),
  providerDisplayName: z.string(),
  name: z.string(),
  storage: z.enum(['secret_store', 'provider_cache']),
  expiresAt: z.string().nullish(),
  status: z.enum(['valid', 'expired', 'unknown']),
  configured: z.boolean(),
  hasSecret: z.boolean(),
  canDelete: z.boolean(),
  canConfigure: z.boolean(),
  configureProvider: z.string().nullish(),
})
export type ProviderCredential = z.output<typeof providerCredential>

export const canonicalModelInfo = z.object({
  provider: z.string(),
  model: z.string(),
  contextLimit: count,
  maxOutputTokens: count.nullish(),
  reasoning: z.boolean(),
  inputTokenCost: z.number().nullish(),
  outputTokenCost: z.number().nullish(),
  cacheReadTokenCost: z.number().nullish(),
  cacheWriteTokenCost: z.number().nullish(),
  currency: z.string(),
})
export type CanonicalModelInfo = z.output<typeof canonicalModelInfo>
