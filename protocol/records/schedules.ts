import { z } from 'zod'

export const scheduledJob = z.object({
  id: z.string(),
  source: z.string(),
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
