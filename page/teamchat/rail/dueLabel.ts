/*
 * Compares calendar days in local time, so the hour in either argument has no effect; text that
 * doesn't start like 2026-03-20 is passed through unchanged.
 */
import type { IntlShape } from 'react-intl'
import { colabRailMessages as messages } from './messages'

interface DueLabel {
  text: string
  tone: 'danger' | 'warn' | 'muted'
}

const dayMs = 86_400_000

/** Time left until a task is due, and how urgent that is. */
export function dueLabel(
  date: string,
  now: number,
  { formatMessage }: IntlShape,
): DueLabel | undefined {
  const given = date.trim()
  if (!given) return undefined
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)/.exec(given) ?? []
  if (!year) return { text: given, tone: 'muted' }
  const due = new Date(Number(year), Number(month) - 1, Number(day)).getTime()
  // Both ends are local midnights, and rounding absorbs the 23- or 25-hour day of a clock change:
  // 27 March seen from 20 March gives 7.
  const days = Math.round((due - new Date(now).setHours(0, 0, 0, 0)) / dayMs)
  if (days < 0) {
    return { text: formatMessage(messages.overdueDays, { days: -days }), tone: 'danger' }
  }
  if (days === 0) return { text: formatMessage(messages.dueToday), tone: 'warn' }
  if (days === 1) return { text: formatMessage(messages.dueTomorrow), tone: 'warn' }
  const isSoon = days <= 7
  return {
    text: isSoon ? formatMessage(messages.dueInDays, { days }) : `${month}-${day}`,
    tone: 'muted',
  }
}
