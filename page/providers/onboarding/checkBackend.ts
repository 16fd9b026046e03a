import type { BackendStatus } from '../../../bridge/records/backend'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { readDefaultModel } from '../../core/providers/models'
import { sleep } from '../../core/sleep'
import { getFallbackModelAndProvider } from '../context/currentModel'

const tries = 4
const pauseMs = 1000

export type CheckResult =
  | { outcome: 'configured' | 'notConfigured' }
  /** With what the host knows about an external backend; undefined for the local one. */
  | { outcome: 'failed'; external?: BackendStatus }

/** Asks for the provider of new chats, several times when the backend is still starting. */
export async function checkBackend(): Promise<CheckResult> {
  for (let attempt = 1; ; attempt++) {
    try {
      const { providerId } = await readDefaultModel()
      const hasProvider = providerId?.trim() || (await takeFallback())
      return { outcome: hasProvider ? 'configured' : 'notConfigured' }
    } catch (error) {
      console.error(`Error checking provider (attempt ${attempt}/${tries}):`, error)
      const external = await findExternalStatus()
      // Waiting helps a backend that starts, but none that has ended or refuses the secret.
      if (hasBackendStopped() || external?.kind === 'unauthorized' || attempt === tries)
        return { outcome: 'failed', external }
      await sleep(pauseMs)
    }
  }
}

async function findExternalStatus(): Promise<BackendStatus | undefined> {
  const status = await hostBridge.getBackendStatus().catch(() => undefined)
  return status?.mode === 'external' ? status : undefined
}

/** Lets the window's own defaults stand in; true when the backend has taken them. */
async function takeFallback(): Promise<boolean> {
  const { provider, model } = await getFallbackModelAndProvider()
  if (!provider?.trim() || !model?.trim()) return false
  const { providerId, modelId } = await readDefaultModel()
  return Boolean(providerId?.trim() && modelId?.trim())
}
