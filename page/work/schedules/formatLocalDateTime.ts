const createFormat = (language: string) =>
  new Intl.DateTimeFormat(language || undefined, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
    second: '2-digit',
    timeZoneName: 'short',
  })

/** Formats by language. Creating one takes a hundred times as long as using it. */
const formats = new Map<string, Intl.DateTimeFormat>()

/** Formats a time for the page's language. */
export function formatLocalDateTime(text?: string | null): string {
  if (!text) return 'N/A'
  const date = new Date(text)
  if (Number.isNaN(date.getTime())) return 'Invalid Date'
  const { lang } = document.documentElement
  const format = formats.get(lang) ?? createFormat(lang)
  formats.set(lang, format)
  return format.format(date)
}
