import { z } from 'zod'

export const scheduledJob = z.object({
  id: z.string(),
  /** Path of the recipe file. */
  source: z.string(),
  /** Six fields, beginning with the seconds. Has no time zone: the backend uses its own. */
  cron: z.string(),
  lastRun: z.string().nullish(),
  currentlyRunning: z.boolean(),
  paused: z.boolean(),
  currentSessionId: z.string().nullish(),
  jobStartTime: z.string().nullish(),
})
export type ScheduledJob = z.output<typeof scheduledJob>

export const runningJobInfo = z.object({
  running: z.boolean(),
  sessionId: z.string().nullish(),
  jobStartTime: z.string().nullish(),
  runningDurationSeconds: z.int().nullish(),
})
export type RunningJobInfo = z.output<typeof runningJobInfo>
