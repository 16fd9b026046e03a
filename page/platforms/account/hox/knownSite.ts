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
 * Remembers which site an agent belongs to: the setting holds only the agent's address, but sign-in
 * and web pages are at the site's.
 */
export function rememberSite(site: string, agent: string): void {
  try {
    localStorage.setItem(storageKey, JSON.stringify({ site, agent }))
  } catch {
    // Without storage the user has to type the site's address again after a log-out.
  }
}

/** Address of the site that an agent belongs to; any other address is returned unchanged. */
export function toSiteAddress(address: string): string {
  const known = read()
  return known?.agent === address ? known.site : address
}

/** Address of a site's agent, as reported by the site at the last sign-in. */
export function findAgent(site: string): string | undefined {
  const known = read()
  return known?.site === site ? known.agent : undefined
}
