import { compareActivity } from '../../core/session/lastActivity'
import type { SessionListItem } from '../../core/session/sessionList'

type SessionList = readonly SessionListItem[]

/**
 * Whether a refresh has to fetch another page. Pages are sorted by last activity, so it can stop at
 * a page without new sessions, once all running sessions were fetched.
 */
export function needsNextPage(
  listed: SessionList,
  fetched: SessionList,
  page: SessionList,
): boolean {
  const listedIds = new Set(listed.map(({ id }) => id))
  const fetchedIds = new Set(fetched.map(({ id }) => id))
  return (
    page.some(({ id }) => !listedIds.has(id)) ||
    listed.some(({ id, isRunning }) => isRunning && !fetchedIds.has(id))
  )
}

/** Copies the new fields except the time of the last message, since that would move the session. */
function update(session: SessionListItem, { name, messageCount, isRunning }: SessionListItem) {
  const isSame =
    session.name === name &&
    session.messageCount === messageCount &&
    session.isRunning === isRunning
  return isSame ? session : { ...session, name, messageCount, isRunning }
}

/**
 * Merges fetched sessions into the list. Listed sessions keep their place, so that nothing moves
 * while the user reads or selects; new ones are inserted by their last activity.
 */
export function mergeFetchedSessions(
  listed: SessionList,
  fetched: SessionList,
  { isWhole }: { isWhole: boolean },
): SessionList {
  const listedIds = new Set(listed.map(({ id }) => id))
  const newest = new Map(fetched.map((session) => [session.id, session]))
  const added = fetched.filter(({ id }) => !listedIds.has(id))
  const next: SessionListItem[] = []
  let insertedCount = 0
  for (const session of listed) {
    for (let item = added[insertedCount]; item && compareActivity(item, session) < 0; ) {
      next.push(item)
      item = added[++insertedCount]
    }
    const fresh = newest.get(session.id)
    if (fresh) next.push(update(session, fresh))
    else if (!isWhole) next.push(session)
  }
  next.push(...added.slice(insertedCount))
  const isSame =
    next.length === listed.length && next.every((item, index) => item === listed[index])
  return isSame ? listed : next
}
