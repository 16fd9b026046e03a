import { compareActivity } from '../../core/session/lastActivity'
import type { SessionListItem } from '../../core/session/sessionList'

type SessionList = readonly SessionListItem[]

/**
 * Whether the backend may know more that the list lacks. Its latest changes come first, so nothing
 * new follows a page of known sessions, except from runs that go on behind it.
 */
export function hasMoreNews(listed: SessionList, fetched: SessionList, page: SessionList): boolean {
  const listedIds = new Set(listed.map(({ id }) => id))
  const fetchedIds = new Set(fetched.map(({ id }) => id))
  return (
    page.some(({ id }) => !listedIds.has(id)) ||
    listed.some(({ id, isRunning }) => isRunning && !fetchedIds.has(id))
  )
}

/** The time of the last message stays as it was, since that is what a session is placed by. */
function update(session: SessionListItem, { name, messageCount, isRunning }: SessionListItem) {
  const isSame =
    session.name === name &&
    session.messageCount === messageCount &&
    session.isRunning === isRunning
  return isSame ? session : { ...session, name, messageCount, isRunning }
}

/**
 * The list with what was fetched since. Whatever is in it keeps its place, so that nobody who reads
 * or selects loses theirs; a new session goes where its last activity belongs.
 */
export function refreshList(
  listed: SessionList,
  fetched: SessionList,
  { isWhole }: { isWhole: boolean },
): SessionList {
  const listedIds = new Set(listed.map(({ id }) => id))
  const newest = new Map(fetched.map((session) => [session.id, session]))
  const added = fetched.filter(({ id }) => !listedIds.has(id))
  const next: SessionListItem[] = []
  let placed = 0
  for (const session of listed) {
    for (let item = added[placed]; item && compareActivity(item, session) < 0; ) {
      next.push(item)
      item = added[++placed]
    }
    const fresh = newest.get(session.id)
    if (fresh) next.push(update(session, fresh))
    else if (!isWhole) next.push(session)
  }
  next.push(...added.slice(placed))
  const isSame = next.length === listed.length && next.every((item, at) => item === listed[at])
  return isSame ? listed : next
}
