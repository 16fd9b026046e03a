import { useLoaded } from '../../core/useLoaded'
import { listSchedules } from './schedulesClient'

/** Polling interval in milliseconds while schedules are on screen. */
export const refreshMs = 15_000

export function useScheduleList() {
  const { value: jobs, ...list } = useLoaded(listSchedules)
  return { jobs, ...list }
}

export type Schedules = ReturnType<typeof useScheduleList>
