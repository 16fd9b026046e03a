import type { IntlShape } from 'react-intl'

/** Formats the time of a message or session, given in seconds; adds the date unless it is today. */
export function formatMessageTime(seconds: number | undefined, intl: IntlShape): string {
  const date = seconds ? new Date(seconds * 1000) : new Date()
  const time = intl.formatTime(date, { hour: 'numeric', minute: '2-digit' })
  if (date.toDateString() === new Date().toDateString()) return time
  const day = intl.formatDate(date, { month: '2-digit', day: '2-digit', year: 'numeric' })
  return `${day} ${time}`
}
