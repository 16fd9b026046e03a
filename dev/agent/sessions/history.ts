import { appendFileSync, rmSync } from 'node:fs'
import type { SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import type { MessageUsage } from '../../../protocol/fromBackend'
import { readText, writeText } from '../state/files'
import { sessionPath } from './files'

const message = { messageId: z.string(), created: z.int() }

export const historyEvent = z.union([
  z.object({
    ...message,
    update: z.custom<SessionUpdate>(
      (value) => z.looseObject({ sessionUpdate: z.string() }).safeParse(value).success,
    ),
  }),
  z.object({
    ...message,
    usage: z.custom<MessageUsage>((value) => z.looseObject({}).safeParse(value).success),
  }),
])
/** A stored update or usage record, with the id and time (Unix seconds) of its message. */
export type HistoryEvent = z.output<typeof historyEvent>

export function appendHistory(sessionId: string, event: HistoryEvent): void {
  appendFileSync(sessionPath(sessionId, 'jsonl'), `${JSON.stringify(event)}\n`)
}

export function writeHistory(sessionId: string, events: HistoryEvent[]): void {
  const lines = events.map((event) => `${JSON.stringify(event)}\n`)
  writeText(sessionPath(sessionId, 'jsonl'), lines.join(''))
}

/** Deletes all messages from this time on (Unix seconds). */
export function cutHistory(sessionId: string, from: number): void {
  writeHistory(
    sessionId,
    readHistory(sessionId).filter((event) => event.created < from),
  )
}

export function removeHistory(sessionId: string): void {
  rmSync(sessionPath(sessionId, 'jsonl'), { force: true })
}

/** Returns the conversation so far, with streamed chunks of text joined. */
export function readHistory(sessionId: string): HistoryEvent[] {
  const lines = (readText(sessionPath(sessionId, 'jsonl')) ?? '').split('\n')
  const events: HistoryEvent[] = []
  for (const line of lines) {
    const event = parseLine(line)
    if (event && !joinText(events.at(-1), event)) events.push(event)
  }
  return events
}

/** Skips invalid lines: the last one is incomplete when the process was killed while writing. */
function parseLine(line: string): HistoryEvent | undefined {
  try {
    return historyEvent.parse(JSON.parse(line))
  } catch {
    return undefined
  }
}

export function textOf(event: HistoryEvent | undefined): string | undefined {
  if (!event || !('update' in event) || !('content' in event.update)) return undefined
  const { content } = event.update
  return content && 'type' in content && content.type === 'text' ? content.text : undefined
}

function joinText(last: HistoryEvent | undefined, next: HistoryEvent): boolean {
  const text = textOf(next)
  if (text === undefined || !last || !('update' in last) || !('update' in next)) return false
  if (last.messageId !== next.messageId) return false
  if (last.update.sessionUpdate !== next.update.sessionUpdate) return false
  if (!('content' in last.update) || !last.update.content || !('type' in last.update.content)) {
    return false
  }
  if (last.update.content.type !== 'text') return false
  last.update.content.text += text
  return true
}
