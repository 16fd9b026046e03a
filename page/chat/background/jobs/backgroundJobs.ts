import type { BackgroundJob } from '../../../../protocol/records/jobs'
import { askBackend } from '../../../core/acp/askBackend'

export type { BackgroundJob }

/** Running and finished ones; those of all sessions when none is named. */
export async function listBackgroundJobs(sessionId?: string): Promise<BackgroundJob[]> {
  const { jobs } = await askBackend('Failed to list background jobs', (qem) =>
    qem.jobsList_unstable({ sessionId, includeFinished: true }),
  )
  return jobs
}

/** Takes a finished job over for a session, which is then the one to tell of it. */
export async function claimBackgroundJob(jobId: string, sessionId: string): Promise<BackgroundJob> {
  const { job } = await askBackend('Failed to claim background job', (qem) =>
    qem.jobsClaim_unstable({ jobId, sessionId }),
  )
  return job
}
