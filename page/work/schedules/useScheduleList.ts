import { useLoaded } from '../../core/hooks/useLoaded'
import { listSchedules } from './schedulesClient'

export function useScheduleList() {
  const { value: jobs, ...list } = useLoaded(listSchedules)
  return { jobs, ...list }
}

export type Schedules = ReturnType<typeof useScheduleList>
