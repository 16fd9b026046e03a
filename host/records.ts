export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Replaces null, which servers send for unknown values, by undefined. */
export const withoutNulls = <Value extends object>(record: Value): Value =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name, value ?? undefined]),
  ) as Value

/** Parses a JSON object. Anything else gives an empty record. */
export function parseRecord(text: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(text)
    return isRecord(value) ? value : {}
  } catch {
    return {}
  }
}
