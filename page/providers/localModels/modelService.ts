/*
 * Asks a model service, by default the local one, for its version and its installed models. The
 * two functions differ on failure: the version becomes null, while the list rejects and leaves the
 * handling to its caller.
 */
import { z } from 'zod'
import { tyvAddresses } from './addresses'
import { fetchJsonWithTimeout } from './fetchJson'

const versionAnswer = z.object({ version: z.string().min(1) })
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

export const onService = (address: string, path: string) => address.replace(/\/$/, '') + path

/** Null when no service is running. */
export async function fetchTyvServiceVersion(
  address = tyvAddresses().service,
): Promise<string | null> {
  try {
    const answer = await fetchJsonWithTimeout(onService(address, '/api/version'), 3000)
    return versionAnswer.parse(answer).version
  } catch {
    return null
  }
}

export async function listTyvInstalledModels(address = tyvAddresses().service) {
  const answer = await fetchJsonWithTimeout(onService(address, '/api/tags'), 4000)
  // The service may send null or no list at all; both count as no models.
  return tagsAnswer.parse(answer).models ?? []
}
