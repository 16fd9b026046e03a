import { readWholeNumber } from '../../../core/readWholeNumber'

/** A numeric setting of the backend, with the range that users may enter. */
export interface AgentLimit {
  key: string
  min: number
  max: number
  /** The backend's default, if it has a fixed one. */
  initial?: number
  /** Entered as a percentage, stored as a fraction from 0 to 1. */
  isPercentage?: boolean
}

export const agentLimits = {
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
} satisfies Record<string, AgentLimit>

/** Anything stored that isn't a number shows as the default, since the backend ignores it too. */
export function showNumber({ initial, isPercentage }: AgentLimit, stored: unknown): string {
  if (typeof stored !== 'number' || !Number.isFinite(stored)) return String(initial ?? '')
  return String(isPercentage ? Number((stored * 100).toFixed(2)) : stored)
}

/**
 * Converts the typed text to the number to store, limited to the allowed range. Text that is no
 * number becomes the minimum.
 */
export function readNumber({ min, max, isPercentage }: AgentLimit, text: string): number {
  const typed = isPercentage ? Number(text) : readWholeNumber(text)
  const number = Math.min(max, Math.max(min, Number.isFinite(typed) ? typed : min))
  return isPercentage ? Number((number / 100).toFixed(6)) : Math.round(number)
}
