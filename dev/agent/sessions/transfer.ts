import { z } from 'zod'
import type { SessionImportResult } from '../../../protocol/records/sessions'
import { historyEvent, readHistory, textOf, writeHistory } from './history'
import { createSession, readSession, sessionRecord, summariseSession } from './sessions'

const exported = z.object({ session: sessionRecord, history: z.array(historyEvent) })

export function exportSession(id: string, format: 'json' | 'markdown'): string {
  const session = readSession(id)
  const history = readHistory(id)
  if (format === 'json') return JSON.stringify({ session, history }, null, 2)

  const parts = history.flatMap((event) => {
    const text = textOf(event)
    if (text === undefined || !('update' in event)) return []
    const { sessionUpdate } = event.update
    if (sessionUpdate === 'user_message_chunk') return `## You\n\n${text}`
    return sessionUpdate === 'agent_message_chunk' ? `## Qem\n\n${text}` : []
  })
  return `${[`# ${session.title || 'Conversation'}`, ...parts].join('\n\n')}\n`
}

export function importSession(input: string): SessionImportResult {
  const parsed = exported.safeParse(readJson(input))
  if (!parsed.success) throw new Error('The text is no exported session')
  const { session, history } = parsed.data
  const { id } = createSession({ ...session, runner: undefined, scheduleId: undefined })
  writeHistory(id, history)
  const { title, updatedAt, messageCount } = summariseSession(id)
  return { sessionId: id, title, updatedAt, messageCount }
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
