import { z } from 'zod'

const optionalText = z.string().optional().catch(undefined)

const skill = z.object({
  name: z.string(),
  kind: z.string().catch(''),
  desc: z.string().catch(''),
  input: optionalText,
  example: optionalText,
})

/** An entry that can't be shown spoils only itself. */
const skills = z
  .array(z.unknown())
  .transform((entries) => entries.flatMap((entry) => skill.safeParse(entry).data ?? []))

const catalog = z.object({
  serverUrl: z.string().catch(''),
  savedAt: z.number().catch(0),
  skills,
})

export type AqoSkill = z.output<typeof skill>

/** The platform's skills that the user may run, as `serverUrl` listed them last. */
export type AqoMarketCatalog = z.output<typeof catalog>

const answer = z.object({ skills: skills.catch([]) }).catch({ skills: [] })

/** The catalogue that a server has just sent. */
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

/** The catalogue that the skill market has saved; undefined when it never did. */
export async function loadAqoMarketCatalog(): Promise<AqoMarketCatalog | undefined> {
  const saved = catalog.safeParse(await hostBridge.aqoCatalogGet().catch(() => null))
  if (saved.success) return saved.data
  const { data } = catalog.safeParse(readStored())
  if (data) await saveAqoMarketCatalog(data)
  return data
}

/** Twice: the host's copy outlives a window whose storage is cleared. Never fails. */
export async function saveAqoMarketCatalog(record: AqoMarketCatalog): Promise<void> {
  // Whatever else a caller's record holds, such as the token of an older version, is left out.
  const { serverUrl, savedAt, skills } = record
  const kept: AqoMarketCatalog = { serverUrl, savedAt, skills }
  await hostBridge.aqoCatalogSet(kept).catch(() => false)
  try {
    localStorage.setItem(storageKey, JSON.stringify(kept))
  } catch (error) {
    console.error('The skill catalogue could not be kept:', error)
  }
}
