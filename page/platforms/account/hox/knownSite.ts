import { z } from 'zod'

const storageKey = 'qem.hox.knownSite'

const knownSite = z.object({ site: z.string(), agent: z.string() })

function read(): z.output<typeof knownSite> | undefined {
  try {
    return knownSite.safeParse(JSON.parse(localStorage.getItem(storageKey) ?? 'null')).data
  } catch {
    return undefined
  }
}

/**
 * Remembers which site an agent belongs to. The setting holds the agent's address alone, while the
 * sign-in and the pages are at the site's.
 */
export function rememberSite(site: string, agent: string): void {
  try {
    localStorage.setItem(storageKey, JSON.stringify({ site, agent }))
  } catch {
    // Then the user has to type the site's address again after a log-out.
  }
}

/** The site of an agent; any other address stays as it is. */
export function toSiteAddress(address: string): string {
  const known = read()
  return known?.agent === address ? known.site : address
}

/** Where the agent of a site is reached, as the site itself has told. */
export function findAgent(site: string): string | undefined {
  const known = read()
  return known?.site === site ? known.agent : undefined
}
