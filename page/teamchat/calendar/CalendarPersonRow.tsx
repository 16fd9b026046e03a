/*
 * Renders one person in the drawer's list as a single button, with the first activities as chips
 * and a counter for the others. The tooltip names all activities, including those the row has no
 * room for. Clicking only reports to `onSelect`; the drawer decides what to show next.
 */
import { ChevronRight } from 'lucide-react'
import { useIntl } from 'react-intl'
import { InitialsDisc } from '../members/ColabAvatar'
import type { CalendarPerson } from './loadCalendarMonth'
import { colabCalendarMessages as messages } from './messages'
import { describeItem } from './people'

interface Props {
  person: CalendarPerson
  colour: string
  onSelect: () => void
}

/**
 * Number of activity chips in a row; the counter behind them starts from the same value, so the
 * two stay in step.
 */
const mostShown = 2

export function CalendarPersonRow({ person, colour, onSelect }: Props) {
  const { formatMessage } = useIntl()
  const { uid, name, region } = person
  const items = person.items()
  // Stands in for the activities when there are none, both in the tooltip and under the name.
  const onlyPing = formatMessage(messages.onlyPing)
  // Five activities leave 3, shown as "+3". With fewer than two the result is negative, which is
  // why the counter is tested with `> 0`.
  const hidden = items.length - mostShown
  return (
    <button
      type="button"
      data-testid={`cal-day-person-${uid}`}
      title={items.map(describeItem).join(' · ') || onlyPing}
      onClick={onSelect}
      className="flex w-full cursor-pointer items-center gap-2.5 rounded-md px-2 py-2 text-left text-xs hover:bg-background-secondary"
    >
      <InitialsDisc name={name} colour={colour} size={26} />
      <span className="min-w-0 flex-1">
        <span className="flex gap-1.5">
          <span className="max-w-[70%] shrink-0 truncate font-medium">{name}</span>
          <span className="truncate text-text-quiet">{region || '—'}</span>
        </span>
        {items.length === 0 && <span className="text-text-quiet">{onlyPing}</span>}
      </span>
      {items.slice(0, mostShown).map((item) => (
        <span
          key={item.label}
          className="flex shrink-0 items-center gap-1 rounded-full bg-background-secondary px-2 py-0.5"
        >
          <span style={{ backgroundColor: colour }} className="size-1.5 rounded-full" />
          {describeItem(item)}
        </span>
      ))}
      {hidden > 0 && <span className="shrink-0 text-text-quiet">+{hidden}</span>}
      <ChevronRight className="size-3.5 shrink-0 text-text-quiet" />
    </button>
  )
}
