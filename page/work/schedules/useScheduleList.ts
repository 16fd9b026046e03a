import { useLoaded } from '../../core/useLoaded'
import { listSchedules } from './schedulesClient'

/** How often a screen that shows schedules asks how they are. */
export const refreshMs = 15_000

export function useScheduleList() {
  const { value: jobs, ...list } = useLoaded(listSchedules)
  return { jobs, ...list }
}

export type Schedules = ReturnType<typeof useScheduleList>
