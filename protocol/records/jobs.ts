import { z } from 'zod'
import { count } from '../kinds'

export const backgroundJob = z.object({
  id: z.string(),
  sessionId: z.string(),
  command: z.string(),
  logPath: z.string(),
  pid: count,
  startedAt: z.int(),
  /** "running", then "finished". */
  state: z.string(),
  exitCode: z.int().nullish(),
  finishedAt: z.int().nullish(),
  outcomeUnknown: z.boolean(),
  claimed: z.boolean(),
  logTail: z.array(z.string()).optional(),
})
export type BackgroundJob = z.output<typeof backgroundJob>
