/*
 * Lays a panel over the calendar that shows either the list of a day's people or one person's
 * details. The chosen `uid` alone decides between the two: a row sets it, the back button and the
 * first Escape clear it. The close button, the backdrop and Escape in the list call `onClose`,
 * upon which the calendar removes the drawer. Focus moves into the panel on opening and on each
 * change of view, and returns to where it was on closing.
 */
import { ChevronLeft, X } from 'lucide-react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { CalendarPersonDetail } from './CalendarPersonDetail'
import { CalendarPersonRow } from './CalendarPersonRow'
import type { CalendarPerson } from './loadCalendarMonth'
import { colabCalendarMessages as messages } from './messages'
import { dotOf } from './people'
import { sortByActivity } from './sortByActivity'

interface Props {
  day: string
  people: readonly CalendarPerson[]
  /** Person to show first; without one the drawer lists everybody. */
  initialUid?: string
  onClose: () => void
}

/** Drawer for a calendar day: its people, and what each of them did. */
export function ColabCalendarDayDrawer({ day, people, initialUid, onClose }: Props) {
  // The weekday is formatted from the day with "T00:00" added, which makes it local time. A bare
  // date would be read as UTC and could fall on the previous weekday west of Greenwich.
  const { formatMessage, formatDate, locale } = useIntl()
  // `initialUid` counts only on mounting. The calendar uses the day as the drawer's key, so
  // another day starts afresh.
  const [uid, setUid] = useState(initialUid)
  const panel = useRef<HTMLElement>(null)
  // Undefined both when no one is chosen and when the `uid` does not occur among the day's people;
  // the drawer shows the list in either case.
  const person = people.find((person) => person.uid === uid)

  // Read during the first render, while the clicked button can still hold the focus. In an effect
  // it would be too late, since by then the calendar behind is inert. The cleanup below gives the
  // focus back.
  const [openedFrom] = useState(() => document.activeElement)
  useEffect(() => {
    return () => {
      if (openedFrom instanceof HTMLElement) openedFrom.focus()
    }
  }, [openedFrom])
  // Changing the view removes the focused element, so the drawer takes the focus.
  useEffect(() => panel.current?.focus(), [uid])

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'Escape') return
    // Keeps the calendar behind the drawer from closing as well.
    event.preventDefault()
    // Also leads to the list when the drawer was opened directly at a person, so closing it from
    // there takes two presses.
    if (person) setUid(undefined)
    else onClose()
  })
  // Listening on the window catches Escape wherever the focus is. One registration is enough,
  // because the effect event reads the latest `person` and `onClose`.
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [])

  const close = formatMessage(messages.close)
  return (
    <>
      <button
        type="button"
        aria-label={close}
        tabIndex={-1}
        onClick={onClose}
        className="popup-backdrop absolute inset-0 bg-black/30"
      />
      <section
        ref={panel}
        role="dialog"
        aria-label={formatMessage(messages.dayTitle, { count: people.length, day })}
        tabIndex={-1}
        data-testid="cal-day-drawer"
        data-side="left"
        className="popup absolute inset-y-0 right-0 flex w-[420px] max-w-[94%] flex-col border-border-primary border-l bg-background-primary shadow-lg outline-none"
      >
        <header className="flex items-start gap-2 p-4 pb-2">
          {person ? (
            <Button variant="ghost" size="sm" onClick={() => setUid(undefined)} className="-ml-2">
              <ChevronLeft />
              {formatMessage(messages.backAll, { count: people.length })}
            </Button>
          ) : (
            <div>
              <h2 className="font-medium">
                {formatMessage(messages.dayTitle, { count: people.length, day })}{' '}
                <span className="font-normal text-text-quiet">
                  {formatDate(`${day}T00:00`, { weekday: 'short' })}
                </span>
              </h2>
              <p className="text-text-quiet text-xs">{formatMessage(messages.daySubtitle)}</p>
            </div>
          )}
          <Button
            variant="ghost"
            size="sm"
            shape="round"
            aria-label={close}
            title={close}
            onClick={onClose}
            className="ml-auto"
          >
            <X />
          </Button>
        </header>
        <div className="thin-scrollbar min-h-0 flex-1 overflow-y-auto px-4 pb-4">
          {person ? (
            <CalendarPersonDetail person={person} />
          ) : (
            <>
              <h3 className="mt-2 mb-1 font-medium text-xs">
                {formatMessage(messages.pickPerson)}
              </h3>
              {sortByActivity(people, locale).map((person) => (
                <CalendarPersonRow
                  key={person.uid}
                  person={person}
                  colour={dotOf(person.uid)}
                  onSelect={() => setUid(person.uid)}
                />
              ))}
            </>
          )}
        </div>
        <footer className="border-border-primary border-t px-4 py-2 text-text-quiet text-xs">
          {formatMessage(messages.hint)}
        </footer>
      </section>
    </>
  )
}
