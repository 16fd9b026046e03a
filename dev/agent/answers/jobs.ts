import { claimJob, listJobs } from '../jobs/jobs'
import type { Answers } from './answers'

export const jobAnswers: Pick<Answers, 'jobsList' | 'jobsClaim'> = {
  jobsList: ({ sessionId, includeFinished }) => ({
    jobs: listJobs()
      .filter((job) => !sessionId || job.sessionId === sessionId)
      .filter((job) => includeFinished || job.state === 'running'),
  }),
  jobsClaim: ({ jobId }) => ({ job: claimJob(jobId) }),
}
