import { readDefaultModel, saveDefaultModel } from '../../core/providers/models'
import { getProviderMetadata } from '../../core/providers/providers'

export interface ModelAndProvider {
  model?: string
  provider?: string
}

/** The window's default provider and model, which also become the backend's if both are set. */
export async function getFallbackModelAndProvider(): Promise<ModelAndProvider> {
  const provider = appConfig.get('QEM_DEFAULT_PROVIDER')
  const model = appConfig.get('QEM_DEFAULT_MODEL')
  if (provider && model) {
    try {
      await saveDefaultModel(provider, model)
    } catch (error) {
      console.error('[getFallbackModelAndProvider] Failed to write to config', error)
    }
  }
  return { model, provider }
}

export async function getCurrentModelAndProvider(): Promise<ModelAndProvider> {
  const failure = 'Failed to read default model or provider'
  const { modelId, providerId } = await readDefaultModel().catch((cause) => {
    console.error(failure, cause)
    throw new Error(failure, { cause })
  })
  if (!modelId || !providerId) return getFallbackModelAndProvider()
  return { model: modelId, provider: providerId }
}

/** Returns the provider's display name, or its id if the backend doesn't know the provider. */
export async function getCurrentModelAndProviderForDisplay(): Promise<ModelAndProvider> {
  const { model, provider } = await getCurrentModelAndProvider()
  try {
    return { model, provider: (await getProviderMetadata(provider ?? '')).display_name }
  } catch {
    return { model, provider }
  }
}
