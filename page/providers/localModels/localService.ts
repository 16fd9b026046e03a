import { createNewest } from '../../core/createNewest'
import { getErrorMessage } from '../../core/errors'
import { createStore } from '../../core/store'
import { fetchTyvServiceVersion, listTyvInstalledModels } from './modelService'
import { describeProgress } from './pullProgress'
import { pullTyvModel } from './pullTyvModel'

/** The progress of a running download, or the reason why it failed. */
export type Pull = { progress: string } | { failure: string }

interface LocalService {
  /** Null when no service is running, undefined until that is known. */
  version: string | null | undefined
  installed: ReadonlySet<string>
  pulls: ReadonlyMap<string, Pull>
}

/** Kept outside the components, so that downloads continue while the settings are closed. */
export const localService = createStore<LocalService>({
  version: undefined,
  installed: new Set(),
  pulls: new Map(),
})

const startRefresh = createNewest()

export async function refreshLocalService(): Promise<void> {
  const isNewest = startRefresh()
  const version = await fetchTyvServiceVersion()
  const models = version ? await listTyvInstalledModels().catch(() => []) : []
  if (!isNewest()) return
  localService.set({ version, installed: new Set(models.map(({ name }) => name)) })
}

function setPull(name: string, pull?: Pull): void {
  const pulls = new Map(localService.get().pulls)
  if (pull) pulls.set(name, pull)
  else pulls.delete(name)
  localService.set({ pulls })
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
