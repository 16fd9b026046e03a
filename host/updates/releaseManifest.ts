/*
 * Fetches the release manifest and reduces it to the fields that the updater can use. The answer
 * passes through ever stricter steps: HTTP status, a look for a web page, JSON parsing, then the
 * schema. The first three throw, while an answer of the wrong shape counts as no release.
 */
import { app } from 'electron'
import { z } from 'zod'
import * as buildSettings from '../../bridge/buildSettings'
import { callServer } from '../web/callServer'
import { requireSecure } from '../web/requireSecure'

/**
 * A malformed entry, such as one whose url is a number, becomes undefined instead of failing the
 * whole manifest.
 */
const file = z.object({ url: z.string(), sha256: z.string().nullish() }).optional().catch(undefined)
const text = z.string().optional().catch(undefined)
const changes = z
  .object({ title: text, content: z.array(z.string()).optional().catch(undefined) })
  .optional()
  .catch(undefined)

/** Invalid entries are dropped without affecting the others. */
const manifestSchema = z.object({
  version: text,
  macArm: file,
  macIntel: file,
  windowsX64: file,
  ubuntuX64: file,
  changeLog: z.object({ ch: changes, en: changes }).optional().catch(undefined),
  cli: z
    .object({ version: text, macArm: file, macIntel: file, linuxX64: file })
    .optional()
    .catch(undefined),
})

export type ReleaseManifest = z.infer<typeof manifestSchema>
export type ReleasedFile = NonNullable<z.infer<typeof file>>

const answerSchema = z.object({
  data: z.object({ value: manifestSchema.nullish() }).nullish(),
})

/**
 * The environment can replace the address only in an unpackaged build.
 */
export const releaseManifestAddress = (): string =>
  (!app.isPackaged && process.env.QEM_RELEASE_MANIFEST) || buildSettings.releaseManifest

/** Loads the maker's record of the newest release; undefined when there is none. */
export async function fetchReleaseManifest(
  timeoutMs = 30_000,
): Promise<ReleaseManifest | undefined> {
  const address = releaseManifestAddress()
  const fresh = new URL(address)
  // A new query value for each request keeps caches from answering with an older manifest. Error
  // messages use the address without it.
  fresh.searchParams.set('t', String(Date.now()))
  const { ok, status, text } = await callServer(fresh.href, {
    checkAddress: requireSecure(),
    headers: { 'Cache-Control': 'no-cache', Pragma: 'no-cache' },
    signal: AbortSignal.timeout(timeoutMs),
  })
  if (!ok) throw new Error(`HTTP ${status} fetching ${address}`)
  // Proxies and public networks answer in place of the server.
  if (/^\s*</.test(text)) {
    throw new Error(
      `${address} answered with a web page. This network may block it or need a sign-in.`,
    )
  }
  // Text that isn't JSON throws here, but {"data":null} fits the schema and gives undefined.
  return answerSchema.safeParse(JSON.parse(text)).data?.data?.value ?? undefined
}

/**
 * Takes one language, with "ch" before "en", and leaves out a missing title and empty lines.
 */
export function releaseNotes({ changeLog }: ReleaseManifest): string {
  const { title, content = [] } = changeLog?.ch ?? changeLog?.en ?? {}
  return [title, ...content].filter(Boolean).join('\n')
}
