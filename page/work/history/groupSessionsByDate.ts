import { lastActivityOf } from '../../core/session/lastActivity'
import type { SessionListItem } from '../../core/session/sessionList'

export interface DateGroup {
  label: string
  sessions: SessionListItem[]
  /** Midnight at the start of the day, in local time. */
  date: Date
}

// In UTC, because a format keeps the time zone in which it was created, and the computer may travel.
const timeZone = 'UTC'
const thisYear = new Intl.DateTimeFormat('en-US', {
  weekday: 'long',
  month: 'long',
  day: 'numeric',
  timeZone,
})
const otherYear = new Intl.DateTimeFormat('en-US', {
  month: 'long',
  day: 'numeric',
  year: 'numeric',
  timeZone,
})

const startOfDay = (date: Date, daysBefore = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() - daysBefore)

function labelOf(date: Date, now: Date) {
  if (date.getTime() === startOfDay(now).getTime()) return 'Today'
  if (date.getTime() === startOfDay(now, 1).getTime()) return 'Yesterday'
  const format = date.getFullYear() === now.getFullYear() ? thisYear : otherYear
  return format.format(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()))
}

/** Groups sessions by local day, newest first. */
export function groupSessionsByDate(
  sessions: readonly SessionListItem[],
  now = new Date(),
): DateGroup[] {
  const groups = new Map<number, DateGroup>()
  for (const session of sessions) {
    const date = startOfDay(new Date(Date.parse(lastActivityOf(session)) || 0))
    const group = groups.get(date.getTime())
    if (group) group.sessions.push(session)
    else groups.set(date.getTime(), { label: labelOf(date, now), sessions: [session], date })
  }
  return [...groups.values()].sort((a, b) => b.date.getTime() - a.date.getTime())
}
