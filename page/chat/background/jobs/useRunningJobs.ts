import { useEffect, useState } from 'react'
import { repeat } from '../../../core/repeat'
import { type BackgroundJob, listBackgroundJobs } from './backgroundJobs'

const pollMs = 5000

/** Polls the running jobs of all sessions. Polls at once when another session is shown. */
export function useRunningJobs(sessionId: string): readonly BackgroundJob[] {
  const [jobs, setJobs] = useState<readonly BackgroundJob[]>([])
  useEffect(
    () =>
      repeat(async (signal) => {
        const all = await listBackgroundJobs().catch(() => [])
        if (!signal.aborted) setJobs(all.filter(({ state }) => state === 'running'))
        return pollMs
      }),
    [sessionId],
  )
  return jobs
}
