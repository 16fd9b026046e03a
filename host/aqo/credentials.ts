import { z } from 'zod'
import type { AqoUser } from '../../bridge/records/aqo'
import { findBackendCli, runBackendCli } from '../backend/backendCli'
import { inOrder } from '../files/inOrder'
import { AqoLoginError } from './aqoRequests'
import { grant } from './signIn'

const credentials = grant.extend({ server: z.string() })

export interface AqoCredentials extends z.infer<typeof credentials> {
  user: AqoUser
}

/** Runs one command at a time: a save still in progress must not undo a sign-out. */
const enqueue = inOrder()

async function run(args: string[], input?: string) {
  const program = findBackendCli()
  if (!program) throw new AqoLoginError('cli_unavailable')
  return enqueue(() => runBackendCli(program, ['aqo', ...args], input))
}

/**
 * Stores the credentials with the backend's command-line tool. They are passed through standard
 * input, because other users of the machine can see a program's arguments.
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
