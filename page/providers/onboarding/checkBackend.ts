import type { BackendStatus } from '../../../bridge/records/backend'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { readDefaultModel } from '../../core/providers/models'
import { sleep } from '../../core/sleep'
import { getFallbackModelAndProvider } from '../currentModel/modelOfNewChats'

const tries = 4
const pauseMs = 1000

export type CheckResult =
  | { outcome: 'configured' | 'notConfigured' }
  /** `external` is the status of an external backend; undefined for a local one. */
  | { outcome: 'failed'; external?: BackendStatus }

/** Checks whether new chats have a provider. Retries while the backend is still starting. */
export async function checkBackend(): Promise<CheckResult> {
  for (let attempt = 1; ; attempt++) {
    try {
      const { providerId } = await readDefaultModel()
      const hasProvider = providerId?.trim() || (await applyFallback())
      return { outcome: hasProvider ? 'configured' : 'notConfigured' }
    } catch (error) {
      console.error(`Error checking provider (attempt ${attempt}/${tries}):`, error)
      const external = await findExternalStatus()
      // Retrying is pointless when the backend has stopped or rejects the access token.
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

/**
 * Makes the window's default provider and model those of the backend, which
 * `getFallbackModelAndProvider` does on the side. Returns whether the backend has them now.
 */
async function applyFallback(): Promise<boolean> {
  const { provider, model } = await getFallbackModelAndProvider()
  if (!provider?.trim() || !model?.trim()) return false
  const { providerId, modelId } = await readDefaultModel()
  return Boolean(providerId?.trim() && modelId?.trim())
}
