/*
 * Turns the seconds since the last report into one of four labels.
 */
import type { IntlShape } from 'react-intl'
import type { ColabMember } from '../client/records'
import { colabRailMessages as messages } from './messages'

const usualWindowSeconds = 900

/** When the member's application last reported to the platform. */
export function presenceLabel(
  { qem_seen_ago: seen, online_window_sec }: ColabMember,
  { formatMessage }: IntlShape,
): string {
  if (seen === null) return formatMessage(messages.qemUnreported)
  // A window of zero or less falls back to 900 seconds. The limit itself still counts as online:
  // 900 is online, 901 reads 15 minutes.
  if (seen <= (online_window_sec > 0 ? online_window_sec : usualWindowSeconds))
    return formatMessage(messages.qemOnline)
  const minutes = Math.floor(seen / 60)
  return minutes < 60
    ? formatMessage(messages.minutesAgo, { count: minutes })
    : formatMessage(messages.hoursAgo, { count: Math.floor(minutes / 60) })
}
