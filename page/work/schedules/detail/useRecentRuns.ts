import { useEffect, useState } from 'react'
import type { SessionInfo } from '../../../../protocol/records/sessions'
import { getErrorMessage } from '../../../core/errors'
import { listScheduleSessions } from '../schedulesClient'

const limit = 20

/** The latest runs of a schedule, reloaded whenever `schedules` changes. */
export function useRecentRuns(scheduleId: string, schedules: unknown) {
  const [sessions, setSessions] = useState<readonly SessionInfo[]>()
  const [error, setError] = useState<string>()

  useEffect(() => {
    let isOutdated = false
    listScheduleSessions(scheduleId, limit).then(
      (loaded) => {
        if (isOutdated) return
        setSessions(loaded)
        setError(undefined)
      },
      (error) => {
        if (!isOutdated) setError(getErrorMessage(error))
      },
    )
    return () => {
      isOutdated = true
    }
  }, [scheduleId, schedules])

  return { sessions, error }
}
