import { getErrorMessage } from '../../core/errors'
import {
  type KnownModel,
  type ProviderRecord,
  toKnownModel,
} from '../../core/providers/providerRecord'
import { fetchProviderModels } from '../../core/providers/providers'

export interface ListedModel extends KnownModel {
  /** Id of the provider. */
  provider: string
}

export interface ProviderModelListing {
  provider: ProviderRecord
  /** Null after an error. */
  models: ListedModel[] | null
  error: string | null
  /** Set when the provider couldn't be asked and `models` come from its configuration. */
  warning: string | null
}

async function listModels(provider: ProviderRecord): Promise<ProviderModelListing> {
  const id = provider.name
  const named = (models: KnownModel[]) => models.map((model) => ({ ...model, provider: id }))
  try {
    const models = named((await fetchProviderModels(id)).map(toKnownModel))
    const { last_refresh_error } = provider
    if (models.length === 0 && last_refresh_error) throw new Error(last_refresh_error)
    return { provider, models, error: null, warning: null }
  } catch (failure) {
    const reason = getErrorMessage(failure)
    const error = `Failed to fetch models for ${id}${reason && `: ${reason}`}`
    const { known_models } = provider.metadata
    if (provider.provider_type !== 'Custom' || known_models.length === 0)
      return { provider, models: null, error, warning: null }
    console.error(error)
    const warning = 'Could not fetch models from provider — showing configured models instead.'
    return { provider, models: named(known_models), error: null, warning }
  }
}

/** Lists the models of several providers at once. Errors are part of the results. */
export const listProviderModels = (
  providers: readonly ProviderRecord[],
): Promise<ProviderModelListing[]> => Promise.all(providers.map(listModels))
