import { useEverySecond } from '../../core/hooks/useEverySecond'

const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000))

/** Whole seconds left until `end`, given in epoch milliseconds. Re-renders every second. */
export function useCountdown(end: number | null): number | null {
  useEverySecond(end !== null)
  return end === null ? null : secondsUntil(end)
}
