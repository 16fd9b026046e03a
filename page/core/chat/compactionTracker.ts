import { type ChatMessage, getPlainText, nowInSeconds } from './chatMessage'
import { beginsTurn } from './messageRoles'

// Backends don't always report that they compact a conversation. The user's own requests and the
// messages in the conversation reveal it as well.

const longestCompactionSeconds = 900
const messagesLookedAt = 500

/** Time of the user's last compaction request in seconds since the epoch, by session id. */
const requestedAt = new Map<string, number>()

export function markManualCompaction(sessionId: string, now = nowInSeconds()): void {
  requestedAt.set(sessionId, now)
}

export function clearManualCompaction(sessionId: string): void {
  requestedAt.delete(sessionId)
}

export function isManualCompactionPending(sessionId: string, now = nowInSeconds()): boolean {
  const since = requestedAt.get(sessionId)
  if (since === undefined) return false
  if (now - since < longestCompactionSeconds) return true
  requestedAt.delete(sessionId)
  return false
}

const startOf = (message: ChatMessage) => getPlainText(message).trim().slice(0, 512)

const isStart = (message: ChatMessage) =>
  message.role === 'user' && /^\/compact$|#\s*Conversation Summary/i.test(startOf(message))

const isEnd = (message: ChatMessage) =>
  message.role === 'assistant' &&
  /^Compaction complete|^会话已压缩|Your context was compacted/i.test(startOf(message))

/** Whether the messages contain the start of a compaction without its end. */
export function hasOpenCompaction(messages: readonly ChatMessage[], now = nowInSeconds()): boolean {
  const oldest = Math.max(0, messages.length - messagesLookedAt)
  for (let index = messages.length - 1; index >= oldest; index -= 1) {
    const message = messages[index]
    if (!message || isEnd(message)) return false
    if (isStart(message)) return now - message.created < longestCompactionSeconds
    // The user can't start a turn during a compaction, so an older compaction is over.
    if (beginsTurn(message)) return false
  }
  return false
}

export const hasRecentCompactionComplete = (messages: readonly ChatMessage[]) =>
  messages.slice(-3).some(isEnd)
