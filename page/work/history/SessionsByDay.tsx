import type { DateGroup } from './groupSessionsByDate'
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
  groups: readonly DateGroup[]
}

/** Cards of sessions, grouped by day, with sticky headings. */
export const SessionsByDay = ({ groups, selection, nameRanks, onAction }: Props) =>
  groups.map(({ label, date, sessions }) => (
    <section key={date.getTime()} className="pb-6">
      <h2 className="sticky top-0 z-20 bg-background-primary py-2 font-medium text-sm text-text-quiet">
        {label}
      </h2>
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
    </section>
  ))
