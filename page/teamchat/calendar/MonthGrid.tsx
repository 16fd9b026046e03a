/*
 * Lays out a month as a table with one row per week, Monday first. `monthGrid` supplies the weeks,
 * and each date in them is used to look up that day's people and holiday in the reply. Places
 * before the first and after the last day have no date and become shaded, empty cells.
 */
import { useIntl } from 'react-intl'
import { useToday } from '../../core/hooks/useToday'
import { cn } from '../../ui/cn'
import type { DaySelection } from './ColabCalendar'
import { DayCell } from './DayCell'
import type { CalendarMonth } from './loadCalendarMonth'
import { colabCalendarMessages as messages } from './messages'
import { monthGrid } from './month'

/**
 * The order must match the columns of `monthGrid`, because a header and the cells below it are
 * related only by their index.
 */
const weekdays = [
  messages.weekMon,
  messages.weekTue,
  messages.weekWed,
  messages.weekThu,
  messages.weekFri,
  messages.weekSat,
  messages.weekSun,
]

/**
 * Counts from Monday as 0, so 5 is Saturday and 6 is Sunday.
 */
const isWeekend = (weekday: number) => weekday >= 5

interface Props {
  month: string
  reply: CalendarMonth
  /**
   * Undefined while the drawer is closed, so that no cell is highlighted.
   */
  selectedDay?: string
  onSelect: (selection: DaySelection) => void
}

export function MonthGrid({ month, reply, selectedDay, onSelect }: Props) {
  const { formatMessage } = useIntl()
  // Compared as a string with the dates of the grid, so no cell is marked when another month is
  // shown.
  const today = useToday()
  return (
    <table className="w-full flex-1 table-fixed border-separate border-spacing-0 overflow-hidden rounded-lg border-border-primary border-t border-l">
      <thead>
        <tr>
          {weekdays.map((name, weekday) => (
            <th
              key={name.id}
              className={cn(
                'h-7 border-border-primary border-r border-b font-normal text-text-quiet text-xs',
                isWeekend(weekday) && 'text-text-danger',
              )}
            >
              {formatMessage(name)}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {monthGrid(month).map((week, index) => (
          <tr key={index}>
            {week.map((day, weekday) =>
              day ? (
                <DayCell
                  key={day}
                  day={day}
                  people={reply.days[day] ?? []}
                  holiday={reply.holidays[day]}
                  isWeekend={isWeekend(weekday)}
                  isToday={day === today}
                  isSelected={day === selectedDay}
                  onSelect={onSelect}
                />
              ) : (
                <td
                  key={weekday}
                  className="border-border-primary border-r border-b bg-background-secondary/50"
                />
              ),
            )}
          </tr>
        ))}
      </tbody>
    </table>
  )
}
