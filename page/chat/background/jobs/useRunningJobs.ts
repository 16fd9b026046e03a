import { useEffect, useState } from 'react'
import { repeat } from '../../../core/repeat'
import { type BackgroundJob, listBackgroundJobs } from './backgroundJobs'

const pollMs = 5000

/** The jobs of all sessions that run now. A new session on screen gets a new list at once. */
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
