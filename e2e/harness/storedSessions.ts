import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface StoredSession {
  id: string
  title?: string
  /** When it was active last. */
  at: Date
  type?: 'user' | 'scheduled' | 'gateway' | 'cli' | 'acp'
  /** The process that works on it. */
  runner?: number
}

/** Gives the development agent of a home folder sessions from before its start. */
export function storeSessions(home: string, sessions: readonly StoredSession[]): void {
  const folder = join(home, '.local', 'share', 'qem', 'sessions')
  mkdirSync(folder, { recursive: true })
  for (const { id, title = id, at, type = 'user', runner } of sessions) {
    const time = at.toISOString()
    const session = {
      ...{ id, title, type, runner, cwd: home, messageCount: 2 },
      ...{ createdAt: time, updatedAt: time, lastMessageAt: time },
      ...{ providerId: 'scripted', modelId: 'scripted', thinkingEffort: 'off', extensions: [] },
    }
    writeFileSync(join(folder, `${id}.json`), JSON.stringify(session))
  }
}
