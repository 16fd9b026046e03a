import { useCallback, useRef, useState } from 'react'
import type { ScheduledJob } from '../../../protocol/records/schedules'
import { getErrorMessage } from '../../core/errors'
import { listSchedules } from './schedulesClient'

/** How often a screen that shows schedules asks how they are. */
export const refreshMs = 15_000

/** The schedules as they were loaded last. They stay while they are loaded again. */
export function useScheduleList() {
  const [jobs, setJobs] = useState<readonly ScheduledJob[]>()
  const [error, setError] = useState<string>()
  const newestLoad = useRef(0)

  const load = useCallback(async () => {
    newestLoad.current += 1
    const current = newestLoad.current
    const isOutdated = () => current !== newestLoad.current
    try {
      const loaded = await listSchedules()
      if (isOutdated()) return
      setJobs(loaded)
      setError(undefined)
    } catch (error) {
      if (!isOutdated()) setError(getErrorMessage(error))
    }
  }, [])

  return { jobs, error, setError, load }
}

export type Schedules = ReturnType<typeof useScheduleList>
