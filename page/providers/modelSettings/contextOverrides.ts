import { isRecord } from '../../core/isRecord'
import { readWholeNumber } from '../../core/readWholeNumber'

/** Context window sizes in tokens, by "provider/model". They replace what the backend detects. */
export type ContextOverrides = Readonly<Record<string, number>>

/** Accepts "provider/model"; the model's name may contain further slashes. */
export const isOverrideKey = (key: string) => /^[^\s/]+\/\S+$/.test(key)

/** Parses a positive whole number, also in the form "1e6"; undefined if it is none. */
export function toWindowSize(value: unknown): number | undefined {
  const size = typeof value === 'string' ? readWholeNumber(value) : value
  return typeof size === 'number' && Number.isInteger(size) && size > 0 ? size : undefined
}

/** Leaves out invalid entries, which the backend ignores too. */
export function parseContextOverrides(stored: unknown): ContextOverrides {
  const overrides: Record<string, number> = {}
  if (!isRecord(stored)) return overrides
  for (const [name, value] of Object.entries(stored)) {
    const key = name.trim()
    const size = toWindowSize(value)
    if (isOverrideKey(key) && size) overrides[key] = size
  }
  return overrides
}
