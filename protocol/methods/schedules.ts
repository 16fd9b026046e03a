/*
 * Creates, lists, changes and runs schedules, and inspects or kills a running job. Two kinds of id
 * are in play: `scheduleId` for the schedule and `jobId` for the running job. Both are plain
 * strings, so the compiler doesn't notice when one is passed for the other.
 */
import { z } from 'zod'
import { count } from '../kinds'
import { method, noParams, nothing } from '../method'
import { recipe } from '../records/recipes'
import { runningJobInfo, scheduledJob } from '../records/schedules'
import { sessionInfo } from '../records/sessions'

const schedule = z.object({ scheduleId: z.string() })
const runningJob = z.object({ jobId: z.string() })
/**
 * Create and update answer with the whole job, while pause and unpause return nothing.
 */
const oneJob = z.object({ job: scheduledJob })

/**
 * Create takes the id as `id`, not as `scheduleId`. The session list needs an explicit `limit`,
 * which has no default.
 */
export const scheduleMethods = {
  schedulesList: method('schedules/list', noParams, z.object({ jobs: z.array(scheduledJob) })),
  schedulesSessionsList: method(
    'schedules/sessions/list',
    schedule.extend({ limit: count }),
    z.object({ sessions: z.array(sessionInfo) }),
  ),
  schedulesCreate: method(
    'schedules/create',
    z.object({ id: z.string(), recipe, cron: z.string() }),
    oneJob,
  ),
  schedulesDelete: method('schedules/delete', schedule, nothing),
  schedulesPause: method('schedules/pause', schedule, nothing),
  schedulesUnpause: method('schedules/unpause', schedule, nothing),
  schedulesUpdate: method('schedules/update', schedule.extend({ cron: z.string() }), oneJob),
  schedulesRunNow: method(
    'schedules/run-now',
    schedule,
    z.object({ status: z.enum(['completed', 'cancelled']), sessionId: z.string().nullish() }),
  ),
  schedulesRunningJobKill: method(
    'schedules/running-job/kill',
    runningJob,
    z.object({ message: z.string() }),
  ),
  schedulesRunningJobInspect: method('schedules/running-job/inspect', runningJob, runningJobInfo),
}
