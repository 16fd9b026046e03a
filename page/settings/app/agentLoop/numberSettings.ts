/** A number of the backend's configuration, with what people may enter for it. */
export interface NumberSetting {
  key: string
  min: number
  max: number
  /** What the backend uses while nothing is stored; without one it decides by itself. */
  initial?: number
  /** Entered as a percentage with its fraction, stored as a part of 1. */
  isPercentage?: boolean
}

export const numberSettings = {
  turns: { key: 'QEM_MAX_TURNS', min: 1, max: 10_000, initial: 1000 },
  threshold: {
    key: 'QEM_AUTO_COMPACT_THRESHOLD',
    min: 1,
    max: 99,
    initial: 80,
    isPercentage: true,
  },
  cutoff: { key: 'QEM_TOOL_CALL_CUTOFF', min: 1, max: 100_000 },
  retryTimeout: { key: 'QEM_RECIPE_RETRY_TIMEOUT_SECONDS', min: 1, max: 3600, initial: 300 },
  failureTimeout: { key: 'QEM_RECIPE_ON_FAILURE_TIMEOUT_SECONDS', min: 1, max: 3600, initial: 600 },
  blockLimit: { key: 'QEM_STOP_HOOK_BLOCK_CAP', min: 1, max: 100, initial: 8 },
} satisfies Record<string, NumberSetting>

/** A stored text counts as nothing, as the backend reads only numbers. */
export function showNumber({ initial, isPercentage }: NumberSetting, stored: unknown): string {
  if (typeof stored !== 'number' || !Number.isFinite(stored)) return String(initial ?? '')
  return String(isPercentage ? Number((stored * 100).toFixed(2)) : stored)
}

/** The number to store for a text: the nearest one that is allowed, or the least for no number. */
export function readNumber({ min, max, isPercentage }: NumberSetting, text: string): number {
  const typed = Number(text)
  const number = Math.min(max, Math.max(min, Number.isFinite(typed) ? typed : min))
  return isPercentage ? Number((number / 100).toFixed(6)) : Math.round(number)
}
