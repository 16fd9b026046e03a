import type { NavSession } from './navSession'

export type SessionList = readonly NavSession[]

export const recentSessionCount = 25

const cut = (sessions: SessionList) => sessions.slice(0, recentSessionCount)

const isListed = (sessions: SessionList, id: string) => sessions.some((other) => other.id === id)

export const addFirst = (sessions: SessionList, session: NavSession): SessionList =>
  isListed(sessions, session.id) ? sessions : cut([session, ...sessions])

/** The fetched list, preceded by current sessions that it lacks and that `stays` selects. */
export const mergeFetched = (
  current: SessionList,
  fetched: SessionList,
  stays: (session: NavSession) => boolean,
): SessionList =>
  cut([
    ...current.filter((session) => !isListed(fetched, session.id) && stays(session)),
    ...fetched,
  ])

function isSame(a: NavSession, b: NavSession) {
  const members = Object.keys({ ...a, ...b }) as (keyof NavSession)[]
  return members.every((member) => a[member] === b[member])
}

/** Reuses the records of unchanged sessions, so that their rows aren't rendered again. */
export function reuseRecords(current: SessionList, next: SessionList): SessionList {
  const reused = next.map((session) => {
    const before = current.find(({ id }) => id === session.id)
    return before && isSame(before, session) ? before : session
  })
  const isUnchanged =
    reused.length === current.length && reused.every((session, index) => session === current[index])
  return isUnchanged ? current : reused
}
