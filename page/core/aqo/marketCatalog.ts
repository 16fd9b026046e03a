import { z } from 'zod'

const optionalText = z.string().optional().catch(undefined)

const skill = z.object({
  name: z.string(),
  kind: z.string().catch(''),
  desc: z.string().catch(''),
  input: optionalText,
  example: optionalText,
})

/** Drops entries that don't fit the schema and keeps the rest. */
const skills = z
  .array(z.unknown())
  .transform((entries) => entries.flatMap((entry) => skill.safeParse(entry).data ?? []))

const catalog = z.object({
  serverUrl: z.string().catch(''),
  savedAt: z.number().catch(0),
  skills,
})

export type AqoSkill = z.output<typeof skill>

/** The platform's skills that the user may run, as `serverUrl` last listed them. */
export type AqoMarketCatalog = z.output<typeof catalog>

const answer = z.object({ skills: skills.catch([]) }).catch({ skills: [] })

/** Builds the catalogue from a server's reply. */
export const toAqoMarketCatalog = (serverUrl: string, data: unknown): AqoMarketCatalog => ({
  serverUrl,
  savedAt: Date.now(),
  skills: answer.parse(data).skills,
})

const storageKey = 'aqoMarket.catalog.v1'

function readStored(): unknown {
  try {
    return JSON.parse(localStorage.getItem(storageKey) ?? 'null')
  } catch {
    return null
  }
}

/** The stored skill catalogue; undefined when the skill market has never saved one. */
export async function loadAqoMarketCatalog(): Promise<AqoMarketCatalog | undefined> {
  const saved = catalog.safeParse(await hostBridge.aqoCatalogGet().catch(() => null))
  if (saved.success) return saved.data
  const { data } = catalog.safeParse(readStored())
  if (data) await saveAqoMarketCatalog(data)
  return data
}

/** Saves the catalogue twice: the host's copy survives a cleared local storage. Never throws. */
export async function saveAqoMarketCatalog(record: AqoMarketCatalog): Promise<void> {
  // Drops extra fields of the caller's record, such as the token that older versions stored.
  const { serverUrl, savedAt, skills } = record
  const kept: AqoMarketCatalog = { serverUrl, savedAt, skills }
  await hostBridge.aqoCatalogSet(kept).catch(() => false)
  try {
    localStorage.setItem(storageKey, JSON.stringify(kept))
  } catch (error) {
    console.error('The skill catalogue could not be kept:', error)
  }
}
