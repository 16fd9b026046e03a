import { z } from 'zod'
import type { AqoUser } from '../../bridge/records/aqo'
import { findBackendCli, runBackendCli } from '../backend/backendCli'
import { inOrder } from '../files/inOrder'
import { AqoLoginError } from './platformCall'
import { grant } from './signIn'

const credentials = grant.extend({ server: z.string() })

export interface AqoCredentials extends z.infer<typeof credentials> {
  user: AqoUser
}

/** A sign-out must not be undone by credentials that were still being saved. */
const inTurn = inOrder()

async function run(args: string[], input?: string) {
  const program = findBackendCli()
  if (!program) throw new AqoLoginError('cli_unavailable')
  return inTurn(() => runBackendCli(program, ['aqo', ...args], input))
}

/**
 * Where the credentials lie between two runs: with the backend's command-line tool. They reach it
 * by standard input only, since other users of the machine may see a program's arguments.
 */
export const credentialStore = {
  isAvailable: () => findBackendCli() !== undefined,

  async read(): Promise<AqoCredentials | undefined> {
    try {
      const { code, stdout } = await run(['token', 'get'])
      return code === 0 ? credentials.parse(JSON.parse(stdout)) : undefined
    } catch {
      return undefined
    }
  },

  async save(credentials: AqoCredentials): Promise<void> {
    const { code } = await run(['token', 'set', '--stdin'], JSON.stringify(credentials))
    if (code !== 0) throw new AqoLoginError('cli_write_failed')
  },

  remove: () => run(['logout']),
}
