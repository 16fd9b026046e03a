import type { BackendStatus } from '../../../bridge/records/backend'
import { readDefaultModel } from '../../core/providers/models'
import { getFallbackModelAndProvider } from '../context/currentModel'

const tries = 4
const pauseMs = 1000

export type CheckResult = 'configured' | 'notConfigured' | 'failed'

/** Asks for the provider of new chats, several times when the backend is still starting. */
export async function checkBackend(status: BackendStatus | undefined): Promise<CheckResult> {
  // Waiting helps a backend that starts, but no secret that it refuses.
  const isRefused = status?.mode === 'external' && status.kind === 'unauthorized'
  for (let attempt = 1; ; attempt++) {
    try {
      const { providerId } = await readDefaultModel()
      const hasProvider = providerId?.trim() || (await takeFallback())
      return hasProvider ? 'configured' : 'notConfigured'
    } catch (error) {
      console.error(`Error checking provider (attempt ${attempt}/${tries}):`, error)
      if (isRefused || attempt === tries) return 'failed'
      await new Promise((resolve) => setTimeout(resolve, pauseMs))
    }
  }
}

/** Lets the window's own defaults stand in; true when the backend has taken them. */
async function takeFallback(): Promise<boolean> {
  const { provider, model } = await getFallbackModelAndProvider()
  if (!provider?.trim() || !model?.trim()) return false
  const { providerId, modelId } = await readDefaultModel()
  return Boolean(providerId?.trim() && modelId?.trim())
}
