/*
 * Draws one day of the month with its number, an optional holiday tag and the first people who
 * were active. A button fills the whole cell and selects the day, while the names and the counter
 * lie above it as buttons of their own. All of them report through `onSelect`, with a `uid` only
 * when a name was clicked. The tooltip text is built only while the pointer is over the cell.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { DaySelection } from './ColabCalendar'
import type { CalendarMonth, CalendarPerson } from './loadCalendarMonth'
import { colabCalendarMessages as messages } from './messages'
import { describeItem, dotOf } from './people'

interface Props {
  day: string
  people: readonly CalendarPerson[]
  /**
   * Absent on ordinary days, which then get no tag.
   */
  holiday?: CalendarMonth['holidays'][string]
  isWeekend: boolean
  isToday: boolean
  isSelected: boolean
  onSelect: (selection: DaySelection) => void
}

/**
 * Number of people named in a cell; the others are only counted.
 */
const mostShown = 2

/**
 * Gives a line such as "Mei · Lima：Visit×2 Call"; a missing region drops out together with its
 * separator. Calling `items()` here reads activities that are otherwise left unread, which is why
 * the lines are not built for the entire month.
 */
const describePerson = ({ name, region, items }: CalendarPerson) =>
  `${[name, region].filter(Boolean).join(' · ')}：${items().map(describeItem).join(' ')}`

/** Calendar day with the people who were active on it. Cell and people are separate buttons. */
export function DayCell(props: Props) {
  const { day, people, holiday, isToday, onSelect } = props
  const { formatMessage } = useIntl()
  // Five people leave 3 for the counter. Two or fewer give zero or less, and the counter is left
  // out.
  const hidden = people.length - mostShown
  const [isHovered, setIsHovered] = useState(false)
  // `relative` is needed for the clicks: the button that fills the cell is absolutely positioned
  // and would cover unpositioned content. Positioned rows come later in the cell and so lie above
  // it. The day number and the holiday tag are not positioned, so a click on them selects the day.
  const row = 'relative cursor-pointer rounded-sm hover:bg-background-tertiary'
  return (
    <td
      aria-current={isToday ? 'date' : undefined}
      // Only the hovered day needs its text, which lists all activities of all people.
      title={isHovered && people.length > 0 ? people.map(describePerson).join('\n') : undefined}
      onPointerEnter={() => setIsHovered(true)}
      onPointerLeave={() => setIsHovered(false)}
      className={cn(
        'relative h-[86px] border-border-primary border-r border-b p-1.5 align-top text-xs',
        isToday && 'bg-background-info/10',
        props.isSelected && 'bg-background-info/15 shadow-[inset_0_0_0_2px_var(--color-ring-info)]',
        people.length > 0 && 'hover:bg-background-secondary',
      )}
    >
      {people.length > 0 && (
        <button
          type="button"
          aria-label={formatMessage(messages.dayTitle, { count: people.length, day })}
          onClick={() => onSelect({ day })}
          className="absolute inset-0 cursor-pointer -outline-offset-2"
        />
      )}
      <div className="mb-1 flex items-center justify-between gap-1">
        <span
          className={cn(
            'tabular-nums',
            isToday
              ? 'rounded-sm bg-blue-600 px-1.5 font-medium text-white'
              : props.isWeekend && 'text-text-quiet',
          )}
        >
          {Number(day.slice(-2))}
        </span>
        {holiday && <HolidayTag {...holiday} />}
      </div>
      {people.slice(0, mostShown).map(({ uid, name, region }) => (
        <button
          key={uid}
          type="button"
          onClick={() => onSelect({ day, uid })}
          className={cn(row, 'flex w-full items-center gap-1 text-left')}
        >
          <span
            style={{ backgroundColor: dotOf(uid) }}
            className="size-1.5 shrink-0 rounded-full"
          />
          <span className="shrink-0 truncate">{name}</span>
          <span className="truncate text-text-quiet">{region || '—'}</span>
        </button>
      ))}
      {hidden > 0 && (
        <button
          type="button"
          data-testid={`cal-more-${day}`}
          onClick={() => onSelect({ day })}
          className={cn(row, 'text-text-info')}
        >
          {formatMessage(messages.morePeople, { count: hidden })}
        </button>
      )}
    </td>
  )
}

/**
 * Labels a special day in red when it is off and in green when it is worked.
 */
function HolidayTag({ kind, name }: { kind: string; name: string }) {
  const { formatMessage } = useIntl()
  // Any kind other than "off", an empty one included, is shown as a working day.
  const isOff = kind === 'off'
  return (
    <span
      className={cn(
        'truncate rounded-sm px-1',
        isOff
          ? 'bg-red-500/15 text-red-700 dark:text-red-300'
          : 'bg-green-500/15 text-green-700 dark:text-green-300',
      )}
    >
      {formatMessage(isOff ? messages.holidayOff : messages.holidayWork)} {name}
    </span>
  )
}
