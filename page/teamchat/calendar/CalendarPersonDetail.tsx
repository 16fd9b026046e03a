/*
 * Shows what one person did on a day: a head with name and place, then the numbered activities or
 * a note that there are none. The place line joins the region with a remark on its age, which
 * `describePlaceTime` picks from the person's fields.
 */
import { type IntlShape, useIntl } from 'react-intl'
import { InitialsDisc } from '../members/ColabAvatar'
import { CalendarItemDetails } from './CalendarItemDetails'
import type { CalendarPerson } from './loadCalendarMonth'
import { colabCalendarMessages as messages } from './messages'
import { dotOf } from './people'

/** Tells how recent the person's location is. */
function describePlaceTime(
  { stale, at, last_hb }: CalendarPerson,
  { formatMessage }: IntlShape,
): string {
  // The order matters: an inherited place must name the day it comes from, even if a heartbeat
  // time is present. Without such a date the heartbeat comes next, then the time of the place, and
  // an empty string if there is neither.
  if (stale && at) return formatMessage(messages.staleRegion, { date: at })
  if (last_hb) return formatMessage(messages.lastHb, { time: last_hb })
  return at ? formatMessage(messages.lastSample, { time: at }) : ''
}

export function CalendarPersonDetail({ person }: { person: CalendarPerson }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const { uid, name, region_full, region } = person
  // The activities are read on demand, so they are fetched once here and reused for the check and
  // the list.
  const items = person.items()
  // The full region wins over the short one, and a dash stands for no region. An empty remark is
  // filtered out before joining, so no separator is left dangling.
  const place = [region_full || region || '—', describePlaceTime(person, intl)]
  return (
    <div data-testid={`cal-person-detail-${uid}`}>
      <div className="flex items-center gap-3 py-2">
        <InitialsDisc name={name} colour={dotOf(uid)} size={34} />
        <div className="min-w-0">
          <p className="font-medium">{name}</p>
          <p className="text-text-quiet text-xs">{place.filter(Boolean).join(' · ')}</p>
        </div>
      </div>
      <h3 className="mt-2 mb-1.5 font-medium text-xs">{formatMessage(messages.sectionItems)}</h3>
      {items.length === 0 ? (
        <p className="rounded-lg border border-border-tertiary border-dashed p-4 text-center text-text-quiet text-xs">
          {formatMessage(messages.noItems)}
        </p>
      ) : (
        <ol className="space-y-3">
          {items.map((item, index) => (
            <CalendarItemDetails
              key={index}
              index={index}
              label={item.label}
              count={item.n}
              details={item.details}
            />
          ))}
        </ol>
      )}
      <p className="mt-4 text-text-quiet text-xs">{formatMessage(messages.collabNote)}</p>
    </div>
  )
}
