import { groupBy } from '../groupBy'
import { compareActivity, type SessionActivity } from './lastActivity'

interface NamedSession extends SessionActivity {
  id: string
  name: string
}

/** Numbers the sessions that share a name, by session id. The most recently active one is 1. */
export function duplicateNameRanks(sessions: readonly NamedSession[]): Map<string, number> {
  const byName = groupBy(sessions, ({ name }) => name.trim())
  const shared = [...byName.values()].filter(({ length }) => length > 1)
  return new Map(
    shared.flatMap((group) =>
      group.toSorted(compareActivity).map(({ id }, index) => [id, index + 1] as const),
    ),
  )
}
