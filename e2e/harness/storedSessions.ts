import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface StoredSession {
  id: string
  title?: string
  /** Time of the last activity. */
  at: Date
  type?: 'user' | 'scheduled' | 'gateway' | 'cli' | 'acp'
  /** Id of the process that plays a turn of the session. */
  runner?: number
  /** Messages, by turns from the user and the agent. */
  texts?: readonly string[]
}

function describeMessage(text: string, index: number): string {
  const sessionUpdate = index % 2 === 0 ? 'user_message_chunk' : 'agent_message_chunk'
  const messageId = `message-${index}`
  const update = { sessionUpdate, messageId, content: { type: 'text', text } }
  return `${JSON.stringify({ messageId, created: 1_700_000_000 + index, update })}\n`
}

/** Writes sessions into a home folder, for the development agent to find when it starts. */
export function storeSessions(home: string, sessions: readonly StoredSession[]): void {
  const folder = join(home, '.local', 'share', 'qem', 'sessions')
  mkdirSync(folder, { recursive: true })
  for (const { id, title = id, at, type = 'user', runner, texts } of sessions) {
    const time = at.toISOString()
    const session = {
      ...{ id, title, type, runner, cwd: home, messageCount: 2 },
      ...{ createdAt: time, updatedAt: time, lastMessageAt: time },
      ...{ providerId: 'scripted', modelId: 'scripted', thinkingEffort: 'off', extensions: [] },
    }
    writeFileSync(join(folder, `${id}.json`), JSON.stringify(session))
    if (texts) writeFileSync(join(folder, `${id}.jsonl`), texts.map(describeMessage).join(''))
  }
}
