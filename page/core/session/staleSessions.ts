import { AppEvents, dispatchAppEvent } from '../chat/events'
import { chatQueueStore } from '../queue/chatQueueStore'
import { windowTexts } from '../windowTexts'
import { deleteSession } from './catalogue'
import { ifNobodyHolds } from './heldSessions'
import { listSessionsPage, type SessionListItem } from './sessionList'

const halfAnHour = 30 * 60_000

/** Chats that were opened and never used, as far as the backend knows. */
export function findStaleEmptySessions(
  sessions: readonly SessionListItem[],
  now: number,
  maximumAge = halfAnHour,
): SessionListItem[] {
  return sessions.filter((session) => {
    const { isEmpty, userSetName, hasRecipe, sessionType = 'user' } = session
    if (!isEmpty || userSetName || hasRecipe || sessionType !== 'user') return false
    const dates = [session.updatedAt, session.createdAt].map(Date.parse)
    const lastUse = Math.max(...dates.filter((date) => !Number.isNaN(date)))
    return Number.isFinite(lastUse) && lastUse <= now - maximumAge
  })
}

/** Deletes sessions that no window shows, and for which nobody has written anything yet. */
async function deleteUnused(sessions: readonly SessionListItem[]) {
  const isUnused = ({ id }: SessionListItem) => {
    const { messages, sent } = chatQueueStore.getShown(id)
    return messages.length + sent.length === 0 && !windowTexts.hasAny(id)
  }
  const deletions = sessions.filter(isUnused).map(({ id: sessionId }) =>
    ifNobodyHolds(sessionId, async () => {
      await deleteSession(sessionId)
      dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId })
    }),
  )
  await Promise.allSettled(deletions)
}

/** What can't be deleted now is left for another start. */
export async function deleteStaleSessions(): Promise<void> {
  const { sessions } = await listSessionsPage()
  await deleteUnused(findStaleEmptySessions(sessions, Date.now()))
}

/**
 * For a session whose first request was lost with its connection: deletes the one that the backend
 * may have created from the same recipe all the same.
 */
export async function deleteLostTwin(session: SessionListItem, firstAskedAt: number) {
  const { sessions } = await listSessionsPage()
  const isTwin = ({ id, name, isEmpty, hasRecipe, createdAt }: SessionListItem) =>
    id !== session.id &&
    name === session.name &&
    isEmpty &&
    hasRecipe &&
    Date.parse(createdAt) >= firstAskedAt
  await deleteUnused(sessions.filter(isTwin))
}
