import { chatStoreReader } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { getSessionInfo } from './sessionList'

/** State of each session's messages at the last check, in the backend and in this window. */
const lastChecks = new Map<string, { state: string; lastWordsAt?: number }>()

const stateOf = (messageCount: number, lastMessageAt = '') => `${messageCount} ${lastMessageAt}`

/**
 * Whether another window has continued the conversation. The backends of other windows don't notify
 * this one, so the sign is that the stored messages have changed since the last check, though this
 * window received none.
 */
export async function isContinuedElsewhere(sessionId: string): Promise<boolean> {
  const info = await getSessionInfo(sessionId).catch(() => undefined)
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (!info || info.isRunning || !snapshot?.session || getTurnStatus(snapshot) !== 'idle')
    return false
  const { session, lastWordsAt } = snapshot
  const state = stateOf(info.messageCount, info.lastMessageAt)
  const last = lastChecks.get(sessionId)
  lastChecks.set(sessionId, { state, lastWordsAt })
  if (!lastWordsAt) return state !== stateOf(session.message_count, session.last_message_at)
  return last?.lastWordsAt === lastWordsAt && last.state !== state
}
