import type {
  ProviderEntry,
  ProviderKeySpec,
  ProviderModelEntry,
} from '../../../protocol/records/providers'

/** One setting of a provider. `name` is its key in the backend's configuration. */
export interface ProviderConfigKey {
  name: string
  required: boolean
  secret: boolean
  default: string | null
  oauth_flow: boolean
  device_code_flow: boolean
  primary: boolean
}

export interface KnownModel {
  name: string
  context_limit?: number
  reasoning?: boolean
}

/** A model provider, as the screens use it. */
export interface ProviderRecord {
  name: string
  is_configured: boolean
  is_available: boolean
  is_refreshing: boolean
  last_refresh_error: string | null
  supports_refresh: boolean
  visible_in_setup: boolean
  deprecated: boolean
  replacement: string | null
  provider_type: string
  uses_acp: boolean
  metadata: {
    name: string
    display_name: string
    description: string
    default_model: string
    model_doc_link: string
    config_keys: ProviderConfigKey[]
    known_models: KnownModel[]
    setup_steps: string[]
  }
}

const toConfigKey = ({ oauthFlow, deviceCodeFlow, ...key }: ProviderKeySpec) => ({
  ...key,
  oauth_flow: oauthFlow,
  device_code_flow: deviceCodeFlow,
})

export const toKnownModel = ({ id, contextLimit, reasoning }: ProviderModelEntry): KnownModel => ({
  name: id,
  context_limit: contextLimit ?? undefined,
  reasoning: reasoning ?? undefined,
})

export const toProviderRecord = (entry: ProviderEntry): ProviderRecord => ({
  name: entry.providerId,
  is_configured: entry.configured,
  is_available: entry.available,
  is_refreshing: entry.refreshing,
  last_refresh_error: entry.lastRefreshError ?? null,
  supports_refresh: entry.supportsRefresh,
  visible_in_setup: entry.visibleInSetup,
  deprecated: entry.deprecated,
  replacement: entry.replacement ?? null,
  provider_type: entry.providerType,
  uses_acp: entry.acp,
  metadata: {
    name: entry.providerId,
    display_name: entry.providerName,
    description: entry.description,
    default_model: entry.defaultModel,
    model_doc_link: '',
    config_keys: entry.configKeys.map(toConfigKey),
    known_models: entry.models.map(toKnownModel),
    setup_steps: entry.setupSteps,
  },
})
