import type { DateGroup } from './groupSessionsByDate'
import { type CardsProps, SessionCards } from './SessionCards'

/** Sessions grouped by day, with sticky headings. */
export const SessionGroups = ({
  groups,
  ...cards
}: CardsProps & { groups: readonly DateGroup[] }) =>
  groups.map(({ label, date, sessions }) => (
    <section key={date.getTime()} className="pb-6">
      <h2 className="sticky top-0 z-20 bg-background-primary py-2 font-medium text-sm text-text-quiet">
        {label}
      </h2>
      <SessionCards {...cards} sessions={sessions} />
    </section>
  ))
