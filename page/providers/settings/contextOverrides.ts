import { isRecord } from '../../core/isRecord'

/** Window sizes in tokens, by "provider/model", in place of what the backend detects. */
export type ContextOverrides = Readonly<Record<string, number>>

/** The model's part may hold further slashes. */
export const isOverrideKey = (key: string) => /^[^\s/]+\/\S+$/.test(key)

/** Reads numbers as they are typed, "1e6" included; undefined for what is no window size. */
export function toWindowSize(value: unknown): number | undefined {
  const size = typeof value === 'string' ? Number(value) : value
  return typeof size === 'number' && Number.isInteger(size) && size > 0 ? size : undefined
}

/** Leaves out what the backend couldn't use either. */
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
