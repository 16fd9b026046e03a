/*
 * Shows a month of team activity and owns what its parts share: the month on display and the
 * selected day. `useCalendarMonth` turns the month into a reply, which goes to `MonthGrid`; a
 * click there comes back as a selection, and the people of that day are then handed to the drawer.
 * An error takes precedence over a reply and replaces the grid. While the drawer is open the grid
 * is inert, but the header stays usable.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react'
import { type ComponentProps, useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { ErrorText } from '../../ui/ErrorText'
import { useWindowTitle } from '../../ui/useWindowTitle'
import { describeFailure } from '../client/failure'
import { colabMessages } from '../messages'
import { ColabCalendarDayDrawer } from './ColabCalendarDayDrawer'
import { MonthGrid } from './MonthGrid'
import { colabCalendarMessages as messages } from './messages'
import { monthKey, shiftMonth } from './month'
import { useCalendarMonth } from './useCalendarMonth'

interface Props {
  /** Id of the project group. */
  convId: string
  /**
   * Shown in the header and put in front of the window title; both do without it when it is
   * missing.
   */
  title?: string
  onClose: () => void
}

/**
 * What was clicked in the grid. With a `uid` the drawer starts at that person, without one at the
 * list of the day.
 */
export interface DaySelection {
  day: string
  uid?: string
}

/** Monthly calendar of where each team member was and what they did. */
export function ColabCalendar({ convId, title, onClose }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  // Month and attempt live in one state so that they change together. The initialiser runs once,
  // so the calendar starts at the current month and does not move on by itself.
  const [{ month, attempt }, setShown] = useState(() => ({
    month: monthKey(new Date()),
    attempt: 0,
  }))
  useWindowTitle([title, formatMessage(colabMessages.menuCalendar)].filter(Boolean).join(' · '))
  const { reply, isLoading, error } = useCalendarMonth(month, attempt, convId)
  const [selection, setSelection] = useState<DaySelection>()
  // Derived in each render instead of being stored, so the drawer cannot show people of a reply
  // that is no longer there. A failed load, or a reply without the selected day, gives an empty
  // list and thereby closes the drawer.
  const people = (selection && !error && reply?.days[selection.day]) || []
  const isDrawerOpen = people.length > 0
  // The attempt grows with each press, so the hook receives new arguments even when "Today" leaves
  // the month as it is.
  const show = (next: string) => setShown({ month: next, attempt: attempt + 1 })

  // Sees the current `isDrawerOpen` and `onClose` although the listener is registered only once.
  // The calendar mounts before the drawer, so its listener runs first and `defaultPrevented` is
  // not yet set by the drawer; checking `isDrawerOpen` is what leaves Escape to the drawer.
  const onEscape = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented && !isDrawerOpen) onClose()
  })
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onEscape(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [])

  // "2026-03" becomes 2026 and 3, so the heading reads 3/2026, without a leading zero.
  const [year, number] = month.split('-').map(Number)
  return (
    <div className="flex h-full flex-col bg-background-primary text-sm">
      <header className="no-drag flex h-12 shrink-0 items-center gap-1 px-3">
        <HeaderButton
          label={formatMessage(messages.prevMonth)}
          data-steps
          onClick={() => show(shiftMonth(month, -1))}
        >
          <ChevronLeft />
        </HeaderButton>
        <h1 className="min-w-18 text-center font-medium tabular-nums">
          {formatMessage(messages.yearMonth, { month: number ?? '', year: String(year) })}
        </h1>
        <HeaderButton
          label={formatMessage(messages.nextMonth)}
          data-steps
          onClick={() => show(shiftMonth(month, 1))}
        >
          <ChevronRight />
        </HeaderButton>
        <Button variant="outline" size="xs" onClick={() => show(monthKey(new Date()))}>
          {formatMessage(messages.today)}
        </Button>
        {title && (
          <p className="ml-3 truncate">
            {title}
            <span className="text-text-quiet"> · {formatMessage(messages.subtitle)}</span>
          </p>
        )}
        <div className="ml-auto flex shrink-0 items-center gap-2 pl-3">
          {reply && !error && (
            <p className="text-text-quiet text-xs">
              {formatMessage(messages.summary, {
                people: reply.stats.people,
                days: Object.keys(reply.days).length,
              })}
            </p>
          )}
          <HeaderButton label={formatMessage(messages.close)} onClick={onClose}>
            <X />
          </HeaderButton>
        </div>
      </header>
      <div className="relative min-h-0 flex-1">
        <main
          inert={isDrawerOpen}
          className="thin-scrollbar flex h-full flex-col overflow-y-auto px-3 pb-2"
        >
          {error ? (
            <div className="m-auto text-center">
              <ErrorText>
                {describeFailure(error, intl) || formatMessage(messages.loadFailed)}
              </ErrorText>
              <p className="mt-1 text-text-quiet">{formatMessage(messages.loginHint)}</p>
            </div>
          ) : reply ? (
            <MonthGrid
              month={month}
              reply={reply}
              selectedDay={isDrawerOpen ? selection?.day : undefined}
              onSelect={setSelection}
            />
          ) : (
            isLoading && <p className="m-auto text-text-quiet">{formatMessage(messages.loading)}</p>
          )}
          <p className="mt-auto pt-2 text-text-quiet text-xs">{formatMessage(messages.footnote)}</p>
        </main>
        {selection && isDrawerOpen && (
          <ColabCalendarDayDrawer
            key={selection.day}
            day={selection.day}
            people={people}
            initialUid={selection.uid}
            onClose={() => setSelection(undefined)}
          />
        )}
      </div>
    </div>
  )
}

/** Icon button with its label as a tooltip. */
const HeaderButton = ({ label, ...rest }: ComponentProps<typeof Button> & { label: string }) => (
  <Button variant="ghost" size="sm" shape="round" title={label} aria-label={label} {...rest} />
)
