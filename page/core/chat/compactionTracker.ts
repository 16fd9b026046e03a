import { type ChatMessage, getPlainText, nowInSeconds } from './messages'
import { beginsTurn } from './speakers'

// A backend that compacts a conversation doesn't always say so. What the user asked for and what
// the conversation shows tell it too.

const longestCompactionSeconds = 900
const messagesLookedAt = 500

/** When the user asked for a compaction, by session. */
const askedAt = new Map<string, number>()

export function markManualCompaction(sessionId: string, now = nowInSeconds()): void {
  askedAt.set(sessionId, now)
}

export function clearManualCompaction(sessionId: string): void {
  askedAt.delete(sessionId)
}

export function isManualCompactionPending(sessionId: string, now = nowInSeconds()): boolean {
  const since = askedAt.get(sessionId)
  if (since === undefined) return false
  if (now - since < longestCompactionSeconds) return true
  askedAt.delete(sessionId)
  return false
}

const startOf = (message: ChatMessage) => getPlainText(message).trim().slice(0, 512)

const isStart = (message: ChatMessage) =>
  message.role === 'user' && /^\/compact$|#\s*Conversation Summary/i.test(startOf(message))

const isEnd = (message: ChatMessage) =>
  message.role === 'assistant' &&
  /^Compaction complete|^会话已压缩|Your context was compacted/i.test(startOf(message))

/** The conversation shows a compaction that began and hasn't ended. */
export function hasOpenCompaction(messages: readonly ChatMessage[], now = nowInSeconds()): boolean {
  const oldest = Math.max(0, messages.length - messagesLookedAt)
  for (let index = messages.length - 1; index >= oldest; index -= 1) {
    const message = messages[index]
    if (!message || isEnd(message)) return false
    if (isStart(message)) return now - message.created < longestCompactionSeconds
    // No turn begins before the one that compacts is over.
    if (beginsTurn(message)) return false
  }
  return false
}

export const hasRecentCompactionComplete = (messages: readonly ChatMessage[]) =>
  messages.slice(-3).some(isEnd)
