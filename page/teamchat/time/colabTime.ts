/** The platform's local time in milliseconds; undefined for a text that is none. */
export function parseColabTime(text: string): number | undefined {
  const given = text.trim()
  if (!given) return undefined
  const isLocal = /^\d{4}-\d\d-\d\d \d\d:\d\d/.test(given)
  const time = Date.parse(isLocal ? given.slice(0, 19).replace(' ', 'T') : given)
  return Number.isNaN(time) ? undefined : time
}
