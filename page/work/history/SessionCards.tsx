import type { SessionListItem } from '../../core/session/sessionList'
import { SessionCard } from './SessionCard'
import { SessionGrid } from './SessionGrid'
import { isSelectable, type Selection } from './selection'
import type { OnSessionAction } from './useSessionActions'

export interface CardsProps {
  /** Undefined outside selection mode. */
  selection?: Selection
  nameRanks: ReadonlyMap<string, number>
  onAction: OnSessionAction
}

interface Props extends CardsProps {
  sessions: readonly SessionListItem[]
}

/** Grid of session cards, such as those of one day. */
export const SessionCards = ({ sessions, selection, nameRanks, onAction }: Props) => (
  <SessionGrid items={sessions} keyOf={({ id }) => id}>
    {(session) => (
      <SessionCard
        session={session}
        nameRank={nameRanks.get(session.id)}
        isSelected={selection && isSelectable(session) ? selection.has(session.id) : undefined}
        onAction={onAction}
      />
    )}
  </SessionGrid>
)
