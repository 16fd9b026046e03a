import { getErrorMessage } from '../../core/errors'
import { createStore } from '../../core/store'
import { describeProgress } from './describePull'
import { localService, refreshLocalService } from './localService'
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
  let isIncomplete = false
  try {
    await pullTyvModel(name, undefined, (event) => {
      const { total = 0, completed = 0 } = event
      isIncomplete = completed < total
      setPull(name, { progress: describeProgress(event) })
    })
  } catch (error) {
    return setPull(name, { failure: getErrorMessage(error) })
  }
  // Reload the list first, or the model would briefly be offered for download again.
  await refreshLocalService()
  // A service that is stopped during a download ends its answer without an error.
  const isCutOff = isIncomplete && !localService.get().installed.has(name)
  setPull(name, isCutOff ? { failure: 'the connection was closed' } : undefined)
}
