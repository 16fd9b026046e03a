/*
 * Joins built-in and custom providers into one list and derives what callers see of them: whether
 * each is configured, its models and the state of its refresh. A refresh contacts no service here.
 * It marks the provider in memory, waits on a timer, then clears the mark and writes the time to
 * the inventory. Entries take their timestamps, staleness and error from that time, so they change
 * only when the timer has fired.
 */
import { join } from 'node:path'
import { z } from 'zod'
import { customProviderSpec } from '../../../protocol/records/customProviders'
import type {
  ProviderEntry,
  providerEntry,
  RefreshOutcome,
} from '../../../protocol/records/providers'
import { configuration, secrets } from '../state/configuration'
import { configFolder } from '../state/folders'
import { isInstalled } from '../state/programs'
import { recordFile } from '../state/recordFile'
import { builtinProviders, type Provider } from './builtin'
import { modelsOf } from './models'

/**
 * How long a provider is shown as refreshing.
 */
const refreshMs = 500

/** Custom providers by id. Their API keys are stored with the other secrets. */
export const customProviders = recordFile(
  join(configFolder, 'custom_providers.json'),
  z.record(z.string(), customProviderSpec.omit({ apiKey: true })),
  {},
)

/** Time of the last model refresh, by provider id. */
const inventory = recordFile(
  join(configFolder, 'model_inventory.json'),
  z.record(z.string(), z.string()),
  {},
)

/**
 * Ids with a refresh under way. They are held in memory, so a restart forgets them and other
 * processes do not see them.
 */
const refreshing = new Set<string>()

/** API keys that contain this word are refused when the provider's models are fetched. */
const refusedWord = 'wrong'

/**
 * For my_llm this gives MY_LLM_API_KEY. The provider list declares the key under this name, so
 * code that stores the key has to use it too.
 */
export const customKeyName = (providerId: string) => `${providerId.toUpperCase()}_API_KEY`

export function listProviders(): Provider[] {
  // A custom provider without requiresAuth has no keys and so counts as configured at once.
  const own = Object.entries(customProviders.read()).map(
    ([id, spec]): Provider => ({
      id,
      name: spec.displayName,
      description: `Your own provider at ${spec.apiUrl}`,
      type: 'Custom',
      setup: 'config_fields',
      defaultModel: spec.models[0] ?? '',
      keys: spec.requiresAuth
        ? [{ name: customKeyName(id), required: true, secret: true, primary: true }]
        : [],
      supportsRefresh: true,
    }),
  )
  // Built-in providers come first, so findProvider prefers them over a custom one with the same
  // id.
  return [...builtinProviders, ...own]
}

export function findProvider(id: string): Provider {
  const provider = listProviders().find((candidate) => candidate.id === id)
  if (!provider) throw new Error(`Unknown provider: ${id}`)
  return provider
}

export function storedValue({
  name,
  secret,
}: {
  name: string
  secret: boolean
}): string | undefined {
  // An environment variable wins over the stored value, even when it is set but empty, because
  // only null and undefined fall through.
  const value = process.env[name] ?? (secret ? secrets : configuration).read()[name]
  // A stored 0 or false still counts as a value and comes back as text.
  return value === undefined || value === null ? undefined : String(value)
}

export const isAvailable = ({ program }: Provider): boolean => !program || isInstalled(program)

/**
 * Tells whether the values are present, not whether they work. If all keys are optional, the
 * provider counts as configured, since every holds for an empty list.
 */
export function isConfigured(provider: Provider): boolean {
  if (provider.keys.length === 0) return isAvailable(provider)
  const required = provider.keys.filter((key) => key.required)
  return required.every((key) => storedValue(key) !== undefined)
}

export const statusOf = (provider: Provider) => ({
  providerId: provider.id,
  isConfigured: isConfigured(provider),
})

export function toProviderEntry(provider: Provider): z.input<typeof providerEntry> {
  // Undefined until the first refresh has finished. Until then a provider that supports refreshing
  // is stale, and no error is reported.
  const updated = inventory.read()[provider.id]
  return {
    providerId: provider.id,
    providerName: provider.name,
    description: provider.description,
    defaultModel: provider.defaultModel,
    configured: isConfigured(provider),
    available: isAvailable(provider),
    providerType: provider.type,
    acp: provider.program !== undefined,
    visibleInSetup: provider.type !== 'Custom',
    deprecated: false,
    configKeys: provider.keys,
    setupSteps: provider.steps ?? [],
    supportsRefresh: provider.supportsRefresh ?? false,
    refreshing: refreshing.has(provider.id),
    models: modelEntries(provider),
    lastUpdatedAt: updated,
    lastRefreshAttemptAt: updated,
    lastRefreshError: updated && findRefusal(provider),
    stale: (provider.supportsRefresh ?? false) && updated === undefined,
  }
}

/**
 * Looks at the keys as they are now, not as they were during the refresh, so a corrected key
 * clears the error without another refresh.
 */
const findRefusal = ({ name, keys }: Provider) =>
  keys.some((key) => key.secret && storedValue(key)?.includes(refusedWord))
    ? `${name} answered 401: Incorrect API key provided`
    : null

export function modelEntries({ id, type }: Provider): ProviderEntry['models'] {
  if (type === 'Custom') {
    // The models are read again from the record; if it has been deleted meanwhile, the list is
    // empty.
    const models = customProviders.read()[id]?.models ?? []
    return models.map((model) => ({ id: model, name: model, recommended: false }))
  }
  // Costs and output limits stay out of the entry.
  return modelsOf(id).map(({ id, name, contextLimit, reasoning = false, recommended = false }) => ({
    id,
    name,
    contextLimit,
    reasoning,
    recommended,
  }))
}

/** Starts fetching the models of the given providers. */
export function refreshModels(ids: string[]): RefreshOutcome {
  const outcome: RefreshOutcome = { started: [], skipped: [] }
  // A map instead of findProvider, which throws: an unknown id is recorded as skipped and the
  // others go on.
  const known = new Map(listProviders().map((provider) => [provider.id, provider]))
  for (const providerId of ids) {
    const provider = known.get(providerId)
    const skip = (reason: RefreshOutcome['skipped'][number]['reason']) =>
      outcome.skipped.push({ providerId, reason })
    // The order decides which reason is reported: a provider that is neither configured nor
    // refreshable gives not_configured.
    if (!provider) skip('unknown_provider')
    else if (!isConfigured(provider)) skip('not_configured')
    else if (!provider.supportsRefresh) skip('does_not_support_refresh')
    else if (refreshing.has(providerId)) skip('already_refreshing')
    else {
      // Marked at once, so an id given twice in one call starts a single refresh and is then
      // skipped as already_refreshing.
      refreshing.add(providerId)
      setTimeout(() => finishRefresh(providerId), refreshMs)
      outcome.started.push(providerId)
    }
  }
  return outcome
}

function finishRefresh(providerId: string): void {
  refreshing.delete(providerId)
  inventory.change((times) => {
    times[providerId] = new Date().toISOString()
  })
}
