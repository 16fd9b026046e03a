import type { IntlShape } from 'react-intl'

/** Formats a time with its date and time zone. */
export function formatLocalDateTime(text: string | null | undefined, intl: IntlShape): string {
  if (!text) return 'N/A'
  const date = new Date(text)
  if (Number.isNaN(date.getTime())) return 'Invalid Date'
  return intl.formatDate(date, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
    second: '2-digit',
    timeZoneName: 'short',
  })
}
