import { getErrorMessage } from '../../core/errors'
import { createStore } from '../../core/store'
import { describeProgress } from './describePull'
import { refreshLocalService } from './localService'
import { pullTyvModel } from './pullTyvModel'

/** The progress of a running download, or the reason why it failed. */
export type Pull = { progress: string } | { failure: string }

/**
 * Downloads by the model's name. Kept outside the components, so that they continue while the
 * settings are closed.
 */
export const modelDownloads = createStore<{ pulls: ReadonlyMap<string, Pull> }>({
  pulls: new Map(),
})

function setPull(name: string, pull?: Pull): void {
  const pulls = new Map(modelDownloads.get().pulls)
  if (pull) pulls.set(name, pull)
  else pulls.delete(name)
  modelDownloads.set({ pulls })
}

export async function startPull(name: string): Promise<void> {
  setPull(name, { progress: '' })
  try {
    await pullTyvModel(name, undefined, (event) =>
      setPull(name, { progress: describeProgress(event) }),
    )
  } catch (error) {
    return setPull(name, { failure: getErrorMessage(error) })
  }
  // Reload the list first, or the model would briefly be offered for download again.
  await refreshLocalService()
  setPull(name)
}
