import { chatStoreReader } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { getSessionInfo } from './sessionList'

/** By session, what the backend said of its messages when they were last looked at, and when. */
const looks = new Map<string, { state: string; lastWordsAt?: number }>()

const stateOf = (messageCount: number, lastMessageAt = '') => `${messageCount} ${lastMessageAt}`

/**
 * Another window may continue a conversation, by a backend of its own, of which this one hears
 * nothing. Then the backend has other messages although nothing was said here since the last look.
 */
export async function isContinuedElsewhere(sessionId: string): Promise<boolean> {
  const info = await getSessionInfo(sessionId).catch(() => undefined)
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (!info || info.isRunning || !snapshot?.session || getTurnStatus(snapshot) !== 'idle')
    return false
  const { session, lastWordsAt } = snapshot
  const state = stateOf(info.messageCount, info.lastMessageAt)
  const last = looks.get(sessionId)
  looks.set(sessionId, { state, lastWordsAt })
  if (!lastWordsAt) return state !== stateOf(session.message_count, session.last_message_at)
  return last?.lastWordsAt === lastWordsAt && last.state !== state
}
