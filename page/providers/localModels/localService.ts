import { getErrorMessage } from '../../core/errors'
import { createStore } from '../../core/store'
import { fetchTyvServiceVersion, listTyvInstalledModels } from './modelService'
import { describeProgress } from './pullProgress'
import { pullTyvModel } from './pullTyvModel'

/** A running pull tells how far it is, a failed one why. */
export type Pull = { progress: string } | { failure: string }

interface LocalService {
  /** Null when no service answers, undefined until the first answer is due. */
  version: string | null | undefined
  installed: ReadonlySet<string>
  pulls: ReadonlyMap<string, Pull>
}

/** Downloads take long: they go on, and are shown again, when the settings were closed meanwhile. */
export const localService = createStore<LocalService>({
  version: undefined,
  installed: new Set(),
  pulls: new Map(),
})

let newestRefresh = 0

export async function refreshLocalService(): Promise<void> {
  const refresh = ++newestRefresh
  const version = await fetchTyvServiceVersion()
  const models = version ? await listTyvInstalledModels().catch(() => []) : []
  if (refresh !== newestRefresh) return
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
  // Until the list is here, the model would look as if it could be downloaded once more.
  await refreshLocalService()
  setPull(name)
}
