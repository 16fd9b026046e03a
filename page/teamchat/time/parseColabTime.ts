const platformTime = /^(\d{4}-\d\d-\d\d) (\d\d:\d\d(?::\d\d)?)(?:\.\d+)?\s*(Z|[+-]\d\d:\d\d)?/

/** Parses a time of the platform into milliseconds. Local unless it names a zone. */
export function parseColabTime(text: string): number | undefined {
  const given = text.trim()
  if (!given) return undefined
  const [, day, clock, zone = ''] = platformTime.exec(given) ?? []
  const time = Date.parse(day ? `${day}T${clock}${zone}` : given)
  return Number.isNaN(time) ? undefined : time
}
