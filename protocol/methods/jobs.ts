/*
 * Lists background jobs, with `includeFinished` false unless given, and claims one job for a
 * session, which answers with the job's record.
 */
import { z } from 'zod'
import { method } from '../method'
import { backgroundJob } from '../records/jobs'

export const jobMethods = {
  jobsList: method(
    'jobs/list',
    z.object({ sessionId: z.string().nullish(), includeFinished: z.boolean().default(false) }),
    z.object({ jobs: z.array(backgroundJob) }),
  ),
  jobsClaim: method(
    'jobs/claim',
    z.object({ jobId: z.string(), sessionId: z.string() }),
    z.object({ job: backgroundJob }),
  ),
}
