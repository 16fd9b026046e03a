import { z } from 'zod'

const skill = z.object({ name: z.string(), desc: z.string().catch('') })
const catalog = z.object({ skills: z.array(skill) })

export type AqoMarketCatalog = z.output<typeof catalog>

const storageKey = 'aqoMarket.catalog.v1'

function readStored(): unknown {
  try {
    return JSON.parse(localStorage.getItem(storageKey) ?? 'null')
  } catch {
    return null
  }
}

/** The platform's skills as the skill market last saw them; undefined when it never did. */
export async function loadAqoMarketCatalog(): Promise<AqoMarketCatalog | undefined> {
  const saved = catalog.safeParse(await hostBridge.aqoCatalogGet().catch(() => null))
  if (saved.success) return saved.data
  const stored = readStored()
  const { data } = catalog.safeParse(stored)
  // The host's copy also outlives a window whose storage is cleared.
  if (data) hostBridge.aqoCatalogSet(stored).catch(() => {})
  return data
}
