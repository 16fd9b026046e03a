import { getCanonicalModelInfo } from '../../../core/providers/models'
import { getPredefinedModels } from '../../../core/providers/predefinedModels'
import { getProvider } from '../../../core/providers/providers'

/** Assumed context size in tokens for models whose size is unknown. */
export const defaultContextLimit = 128_000

/** Context size of a model in tokens; undefined when unknown. */
export async function findContextLimit(
  provider: string,
  model: string,
): Promise<number | undefined> {
  const predefined = getPredefinedModels().find(({ name }) => name === model)
  if (predefined?.context_limit) return predefined.context_limit
  const canonical = await getCanonicalModelInfo(provider, model)
  if (canonical?.contextLimit) return canonical.contextLimit
  const { metadata } = await getProvider(provider)
  return metadata.known_models.find(({ name }) => name === model)?.context_limit
}
