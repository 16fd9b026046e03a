import { join } from 'node:path'
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { dataFolder } from '../state/folders'

export const sessionsFolder = join(dataFolder, 'sessions')

/** What the page recognises a session by that is no longer there. */
export const sessionGone = (id: string) =>
  new RequestError(-32002, 'Session not found', `SESSION_GONE: there is no session ${id}`)

/** Ids come from clients and become file names. */
export function sessionPath(id: string, extension: 'json' | 'jsonl'): string {
  if (!/^[\w-]+$/.test(id)) throw sessionGone(id)
  return join(sessionsFolder, `${id}.${extension}`)
}
