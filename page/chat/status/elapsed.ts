import { useEverySecond } from '../../core/hooks/useEverySecond'

/** Whole seconds since `start`, given in epoch milliseconds. Re-renders every second. */
export function useElapsedSeconds(start: number | undefined): number {
  useEverySecond(start !== undefined)
  return start === undefined ? 0 : Math.max(0, Math.floor((Date.now() - start) / 1000))
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Minutes and seconds, such as 62:05. */
export const formatMinutes = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`

export function formatElapsedClock(seconds: number): string {
  const hours = Math.floor(seconds / 3600)
  const clock = `${twoDigits(Math.floor(seconds / 60) % 60)}:${twoDigits(seconds % 60)}`
  return hours > 0 ? `${hours}:${clock}` : clock
}
