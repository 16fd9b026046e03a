import { useEverySecond } from '../../core/useEverySecond'

const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000))

/** The whole seconds that are left until then; null without a time. */
export function useCountdown(end: number | null): number | null {
  useEverySecond(end !== null)
  return end === null ? null : secondsUntil(end)
}
