import { useRepeated } from '../../core/hooks/useRepeated'

const refreshMs = 15_000

/** Reloads the schedules regularly while they are on screen. */
export const useScheduleRefresh = (
  load: () => Promise<unknown>,
  options?: { isPaused: boolean },
): void => useRepeated(load, refreshMs, options)
