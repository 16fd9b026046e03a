/*
 * Keeps what is known about the local model service in one store: its version and the names of its
 * installed models. A refresh asks for the version first, and for the models only if there is one.
 * It then sets both together, so readers do not see a new version beside an old list.
 */
import { z } from 'zod'
import { createNewest } from '../../core/createNewest'
import { createStore } from '../../core/store'
import { onService, tyvAddresses } from './addresses'
import { fetchJsonWithTimeout } from './fetchJson'

const versionAnswer = z.object({ version: z.string().min(1) })
/**
 * A missing or mistyped field falls back to an empty text or 0, so that it does not fail the whole
 * list.
 */
const tagsAnswer = z.object({
  models: z
    .array(
      z
        .object({
          name: z.string().catch(''),
          size: z.number().catch(0),
          modified_at: z.string().catch(''),
        })
        .transform(({ modified_at, ...model }) => ({ ...model, modifiedAt: modified_at })),
    )
    .nullish(),
})

/** Null when no service is running. */
async function fetchTyvServiceVersion(): Promise<string | null> {
  try {
    const answer = await fetchJsonWithTimeout(
      onService(tyvAddresses().service, '/api/version'),
      3000,
    )
    return versionAnswer.parse(answer).version
  } catch {
    return null
  }
}

async function listTyvInstalledModels() {
  const answer = await fetchJsonWithTimeout(onService(tyvAddresses().service, '/api/tags'), 4000)
  return tagsAnswer.parse(answer).models ?? []
}

interface LocalService {
  /** Null when no service is running, undefined until that is known. */
  version: string | null | undefined
  installed: ReadonlySet<string>
}

export const localService = createStore<LocalService>({ version: undefined, installed: new Set() })

const startRefresh = createNewest()

/**
 * Refreshes may overlap, for example when a download ends during a manual check. The check after
 * the last await drops the answers of an older one.
 */
export async function refreshLocalService(): Promise<void> {
  const isNewest = startRefresh()
  const version = await fetchTyvServiceVersion()
  // If just the list fails, the service still counts as running, with no models installed.
  const models = version ? await listTyvInstalledModels().catch(() => []) : []
  if (!isNewest()) return
  localService.set({ version, installed: new Set(models.map(({ name }) => name)) })
}
