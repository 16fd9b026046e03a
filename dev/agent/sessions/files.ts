import { join } from 'node:path'
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { dataFolder } from '../state/folders'

export const sessionsFolder = join(dataFolder, 'sessions')

/** The error by which pages recognise a deleted session. */
export const sessionGone = (id: string) =>
  new RequestError(-32002, 'Session not found', `SESSION_GONE: there is no session ${id}`)

/** Validates the id, because ids come from clients and become file names. */
export function sessionPath(id: string, extension: 'json' | 'jsonl'): string {
  if (!/^[\w-]+$/.test(id)) throw sessionGone(id)
  return join(sessionsFolder, `${id}.${extension}`)
}
