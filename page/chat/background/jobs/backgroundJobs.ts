import type { BackgroundJob } from '../../../../protocol/records/jobs'
import { askBackend } from '../../../core/acp/askBackend'

export type { BackgroundJob }

/** Lists running and finished jobs. Without a session, those of all sessions. */
export async function listBackgroundJobs(sessionId?: string): Promise<BackgroundJob[]> {
  const { jobs } = await askBackend('Failed to list background jobs', (qem) =>
    qem.jobsList_unstable({ sessionId, includeFinished: true }),
  )
  return jobs
}

/** Claims a finished job for a session, so that only one window reports it. */
export async function claimBackgroundJob(jobId: string, sessionId: string): Promise<BackgroundJob> {
  const { job } = await askBackend('Failed to claim background job', (qem) =>
    qem.jobsClaim_unstable({ jobId, sessionId }),
  )
  return job
}
