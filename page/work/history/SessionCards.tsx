import { useRef } from 'react'
import type { SessionListItem } from '../../core/session/sessionList'
import { useNearView } from '../../core/useNearView'
import { SessionCard } from './SessionCard'
import { SessionGrid } from './SessionGrid'
import { isSelectable, type Selection } from './selection'
import type { OnSessionAction } from './useSessionActions'

/** Fills whole rows, whether they have one card or five. */
const partLength = 60

export interface CardsProps {
  /** Undefined while nothing is being selected. */
  selection?: Selection
  nameRanks: ReadonlyMap<string, number>
  onAction: OnSessionAction
}

interface Props extends CardsProps {
  sessions: readonly SessionListItem[]
}

/** The cards of a day, which may have thousands. */
export function SessionCards({ sessions, ...cards }: Props) {
  const parts = Array.from({ length: Math.ceil(sessions.length / partLength) }, (_, part) =>
    sessions.slice(part * partLength, (part + 1) * partLength),
  )
  return (
    <div className="flex flex-col gap-3 pb-6">
      {parts.map((part, at) => (
        <Part key={at} {...cards} sessions={part} />
      ))}
    </div>
  )
}

/** Far from sight it only keeps the room for its cards. */
function Part({ sessions, selection, nameRanks, onAction }: Props) {
  const grid = useRef<HTMLDivElement>(null)
  const isNear = useNearView(grid)
  return (
    <SessionGrid ref={grid}>
      {sessions.map((session) =>
        isNear ? (
          <SessionCard
            key={session.id}
            session={session}
            nameRank={nameRanks.get(session.id)}
            isSelected={selection && isSelectable(session) ? selection.has(session.id) : undefined}
            onAction={onAction}
          />
        ) : (
          <div key={session.id} className="h-34" />
        ),
      )}
    </SessionGrid>
  )
}
