import type { IntlShape } from 'react-intl'
import { clockKey, dayKey } from '../../core/localTime'
import { colabListMessages as messages } from '../list/messages'
import { parseColabTime } from './parseColabTime'

/** Formats a message's time for its header. */
export function formatColabTime(
  createdAt: string,
  now: number,
  { formatMessage }: IntlShape,
): string {
  const parsed = parseColabTime(createdAt)
  if (parsed === undefined) return createdAt.slice(5, 16)
  const date = new Date(parsed)
  const time = clockKey(date).slice(0, 5)
  const isDaysAgo = (days: number) => {
    const day = new Date(now)
    day.setDate(day.getDate() - days)
    return day.toDateString() === date.toDateString()
  }
  if (isDaysAgo(0)) return formatMessage(messages.timeToday, { time })
  if (isDaysAgo(1)) return formatMessage(messages.timeYesterday, { time })
  return `${dayKey(date).slice(5)} ${time}`
}
