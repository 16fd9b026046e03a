export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Servers answer null for what they don't know. Here that is a member without a value. */
export const withoutNulls = <Value extends object>(record: Value): Value =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name, value ?? undefined]),
  ) as Value

/** The members of a JSON text; none when it holds anything else than a record. */
export function parseRecord(text: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(text)
    return isRecord(value) ? value : {}
  } catch {
    return {}
  }
}
