import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { z } from 'zod'
import { jsonMap } from '../../protocol/kinds'
import { readText, writeText } from './state/files'
import { configFolder } from './state/folders'
import { recordFile } from './state/recordFile'

// Subcommands that the desktop application runs for the Aqo platform.

const credentialsPath = join(configFolder, 'aqo_credentials.json')

const credentials = z.object({
  server: z.string(),
  token: z.string(),
  expires_at: z.string().default(''),
  user: jsonMap.default({}),
})

const contributions = recordFile(
  join(configFolder, 'aqo_contributions.json'),
  z.object({ enabled: z.boolean() }),
  { enabled: true },
)

/** Replaces a reference to the keyring by the stored token. Returns other values unchanged. */
export function resolveKeyring(value: string): string {
  if (value !== 'qem-keyring://aqo/default') return value
  const stored = readText(credentialsPath)
  return stored === undefined ? '' : credentials.parse(JSON.parse(stored)).token
}

const isSignedIn = () => readText(credentialsPath) !== undefined

const commands: Record<string, () => void | Promise<void>> = {
  'token get': () => {
    const stored = readText(credentialsPath)
    if (stored === undefined) throw new Error('Not signed in to AQO')
    console.log(stored)
  },
  'token set --stdin': async () => {
    const given = credentials.parse(JSON.parse(await text(process.stdin)))
    writeText(credentialsPath, JSON.stringify(given), 0o600)
  },
  logout: () => rmSync(credentialsPath, { force: true }),

  // The real agent shares what it has learned. This one learns nothing.
  contribute: () => console.log('Nothing to contribute'),
  'contribute --status': () => {
    const status = { total: 0, pending: 0, adopted: 0, today: 0, daily_cap: 30 }
    const { enabled } = contributions.read()
    console.log(JSON.stringify({ enabled, ...status, signed_in: isSignedIn() }))
  },
  'contribute --enable --json': () => switchContributions(true),
  'contribute --disable --json': () => switchContributions(false),
  trace: () => console.log('Nothing to trace'),
}

function switchContributions(enabled: boolean): void {
  contributions.change((stored) => {
    stored.enabled = enabled
  })
  console.log(JSON.stringify({ enabled }))
}

export async function aqo(args: string[]): Promise<void> {
  const command = commands[args.join(' ')]
  if (!command) throw new Error(`Usage: qem aqo ${Object.keys(commands).join(' | ')}`)
  await command()
}
