import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import type { CustomProviderPayload } from '../../core/providers/customProviders'
import { type KeyValueRow, noRow } from '../../ui/keyValues/keyValueRows'
import { type CustomProviderEngine, normalizeProviderEngine } from './providerEngine'

/** The values of the form's fields. */
export interface ProviderDraft {
  engine: CustomProviderEngine
  displayName: string
  apiUrl: string
  basePath: string
  requiresAuth: boolean
  /** Only a newly typed key. The stored one never leaves the backend. */
  apiKey: string
  /** Model names, separated by commas. */
  models: string
  supportsStreaming: boolean
  toolshim: boolean
  respectSystemProxy: boolean
  headers: readonly KeyValueRow[]
  /** The header that was typed but not added yet. */
  newHeader: KeyValueRow
}

/** Cleared when the user goes back, so that a key is never sent to another provider. */
const clearedFields = { apiKey: '', headers: [], newHeader: noRow }

/** Defaults of the fields that a template fills in. */
const templateDefaults = {
  engine: 'openai_compatible',
  displayName: '',
  apiUrl: '',
  basePath: '',
  requiresAuth: false,
  models: '',
  supportsStreaming: true,
} as const

export const emptyDraft: ProviderDraft = {
  ...clearedFields,
  ...templateDefaults,
  toolshim: false,
  respectSystemProxy: true,
}

export const resetDraft = (draft: ProviderDraft): ProviderDraft => ({ ...draft, ...clearedFields })

export const clearTemplate = (draft: ProviderDraft): ProviderDraft => ({
  ...resetDraft(draft),
  ...templateDefaults,
})

export const modelsInUse = ({ models }: ProviderCatalogTemplate) =>
  models.filter(({ deprecated }) => !deprecated)

const joinModels = (names: readonly string[]) => names.join(', ')

export const applyTemplate = (
  draft: ProviderDraft,
  template: ProviderCatalogTemplate,
): ProviderDraft => ({
  ...resetDraft(draft),
  engine: normalizeProviderEngine(template.format),
  displayName: template.name,
  apiUrl: template.apiUrl,
  basePath: '',
  requiresAuth: true,
  models: joinModels(modelsInUse(template).map(({ id }) => id)),
  supportsStreaming: template.supportsStreaming,
})

/** When the stored provider doesn't say, it needs a key. */
export const needsKey = ({ requires_auth }: CustomProviderPayload) => requires_auth ?? true

export const toDraft = (stored: CustomProviderPayload): ProviderDraft => ({
  ...emptyDraft,
  engine: normalizeProviderEngine(stored.engine),
  displayName: stored.display_name,
  apiUrl: stored.api_url,
  basePath: stored.base_path ?? '',
  requiresAuth: needsKey(stored),
  models: joinModels(stored.models),
  supportsStreaming: stored.supports_streaming ?? true,
  toolshim: stored.toolshim,
  respectSystemProxy: stored.respect_system_proxy ?? true,
  headers: Object.entries(stored.headers ?? {}).map(([key, value]) => ({
    key,
    value,
    isEdited: false,
  })),
})

/** Chinese keyboards type commas of their own. */
export const splitModels = (text: string) =>
  text
    .split(/[,，、]/)
    .map((name) => name.trim())
    .filter(Boolean)

/** Includes a header that was typed but not added. */
function headersToSend({ headers, newHeader }: ProviderDraft): Record<string, string> {
  const pairs = [...headers, newHeader].map(({ key, value }) => [key.trim(), value.trim()] as const)
  return Object.fromEntries(pairs.filter(([key, value]) => key && value))
}

export const toPayload = (
  draft: ProviderDraft,
  { stored, template }: { stored?: CustomProviderPayload; template?: ProviderCatalogTemplate },
): CustomProviderPayload => ({
  engine: draft.engine,
  display_name: draft.displayName.trim(),
  api_url: draft.apiUrl.trim(),
  api_key: draft.apiKey.trim(),
  models: splitModels(draft.models),
  supports_streaming: draft.supportsStreaming,
  toolshim: draft.toolshim,
  respect_system_proxy: draft.respectSystemProxy,
  // The form has no field for this, and the backend would take a missing value as false.
  preserves_thinking: stored?.preserves_thinking,
  requires_auth: draft.requiresAuth,
  headers: headersToSend(draft),
  catalog_provider_id: template?.providerId ?? stored?.catalog_provider_id,
  base_path: draft.basePath.trim() || undefined,
})
