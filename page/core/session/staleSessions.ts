import { AppEvents, dispatchAppEvent } from '../chat/events'
import { chatQueueStore } from '../queue/chatQueueStore'
import { deleteSession } from './catalogue'
import { ifNobodyHolds } from './heldSessions'
import { listSessionsPage, type SessionListItem } from './sessionList'

const halfAnHour = 30 * 60_000

/** Chats that were opened and never used. */
export function findStaleEmptySessions(
  sessions: readonly SessionListItem[],
  now: number,
  maximumAge = halfAnHour,
): SessionListItem[] {
  return sessions.filter((session) => {
    const { messageCount, userSetName, hasRecipe, sessionType = 'user' } = session
    if (messageCount > 0 || userSetName || hasRecipe || sessionType !== 'user') return false
    const dates = [session.updatedAt, session.createdAt].map(Date.parse)
    const lastUse = Math.max(...dates.filter((date) => !Number.isNaN(date)))
    return Number.isFinite(lastUse) && lastUse <= now - maximumAge
  })
}

/** What can't be deleted now is left for another start. */
export async function deleteStaleSessions(): Promise<void> {
  const now = Date.now()
  const { sessions } = await listSessionsPage()
  const isUnused = ({ id }: SessionListItem) => {
    const { messages, sent } = chatQueueStore.getShown(id)
    return messages.length + sent.length === 0
  }
  const stale = findStaleEmptySessions(sessions, now).filter(isUnused)
  const deletions = stale.map(({ id: sessionId }) =>
    ifNobodyHolds(sessionId, async () => {
      await deleteSession(sessionId)
      dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId })
    }),
  )
  await Promise.allSettled(deletions)
}
