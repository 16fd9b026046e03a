/*
 * Reads the newest release's version from the product site, with null for every failure, including
 * an empty version.
 */
import { z } from 'zod'
import { tyvAddresses } from './addresses'
import { fetchJsonWithTimeout } from './fetchJson'

const releaseAnswer = z.object({ version: z.string().min(1) })

export async function fetchTyvLatestVersion(): Promise<string | null> {
  try {
    return releaseAnswer.parse(await fetchJsonWithTimeout(tyvAddresses().release, 5000)).version
  } catch {
    return null
  }
}
