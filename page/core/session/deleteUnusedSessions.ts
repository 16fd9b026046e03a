import { AppEvents, dispatchAppEvent } from '../appEvents'
import { draftStorage } from '../drafts/draftStorage'
import { chatQueueStore } from '../queue/chatQueueStore'
import { ifNobodyHolds } from './heldSessions'
import { listSessionsPage, type SessionListItem } from './sessionList'
import { deleteSession } from './sessionOperations'

/** Age at which an unused chat is deleted, in milliseconds. */
const maximumAge = 30 * 60_000

/** Finds chats that were opened but never used, as far as the backend knows. */
export function findStaleEmptySessions(
  sessions: readonly SessionListItem[],
  now: number,
): SessionListItem[] {
  return sessions.filter((session) => {
    const { isEmpty, userSetName, hasRecipe, sessionType = 'user' } = session
    if (!isEmpty || userSetName || hasRecipe || sessionType !== 'user') return false
    const dates = [session.updatedAt, session.createdAt].map(Date.parse)
    const lastUse = Math.max(...dates.filter((date) => !Number.isNaN(date)))
    return Number.isFinite(lastUse) && lastUse <= now - maximumAge
  })
}

/** Deletes sessions that no window has open, unless they have drafts or queued messages. */
async function deleteUnused(sessions: readonly SessionListItem[]) {
  const isUnused = ({ id }: SessionListItem) => {
    const { messages, sent } = chatQueueStore.getShown(id)
    return messages.length + sent.length === 0 && !draftStorage.hasAny(id)
  }
  const deletions = sessions.filter(isUnused).map(({ id: sessionId }) =>
    ifNobodyHolds(sessionId, async () => {
      await deleteSession(sessionId)
      dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId })
    }),
  )
  await Promise.allSettled(deletions)
}

/** Called when a window starts. Sessions that can't be deleted now are left for the next start. */
export async function deleteStaleSessions(): Promise<void> {
  const { sessions } = await listSessionsPage()
  await deleteUnused(findStaleEmptySessions(sessions, Date.now()))
}

/**
 * For a session that was requested twice because of a lost connection: deletes the duplicate that
 * the backend may have created for the first request.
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
