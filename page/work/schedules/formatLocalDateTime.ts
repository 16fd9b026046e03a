/** Formats a time for the page's language. */
export function formatLocalDateTime(text?: string | null): string {
  if (!text) return 'N/A'
  const date = new Date(text)
  if (Number.isNaN(date.getTime())) return 'Invalid Date'
  return date.toLocaleString(document.documentElement.lang || undefined, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
    second: '2-digit',
    timeZoneName: 'short',
  })
}
