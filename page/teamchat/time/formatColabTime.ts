import type { IntlShape } from 'react-intl'
import { colabListMessages as messages } from '../list/messages'
import { parseColabTime } from './colabTime'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** When a message was written, as its header tells it. */
export function formatColabTime(
  createdAt: string,
  now: number,
  { formatMessage }: IntlShape,
): string {
  const parsed = parseColabTime(createdAt)
  if (parsed === undefined) return createdAt.slice(5, 16)
  const date = new Date(parsed)
  const time = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
  const isDaysAgo = (days: number) => {
    const day = new Date(now)
    day.setDate(day.getDate() - days)
    return day.toDateString() === date.toDateString()
  }
  if (isDaysAgo(0)) return formatMessage(messages.timeToday, { time })
  if (isDaysAgo(1)) return formatMessage(messages.timeYesterday, { time })
  return `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())} ${time}`
}
