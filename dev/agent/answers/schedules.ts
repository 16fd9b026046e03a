import { saveRecipe } from '../recipes/library'
import {
  addSchedule,
  changeCron,
  changeSchedule,
  inspectRun,
  killRun,
  listSchedules,
  removeSchedules,
  runSchedule,
  toScheduledJob,
} from '../schedules/schedules'
import { listSessions, toSessionInfo } from '../sessions/sessions'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `schedules${string}`>

const setPaused = (id: string, paused: boolean): void => {
  changeSchedule(id, (schedule) => {
    schedule.paused = paused
  })
}

export const scheduleAnswers: Pick<Answers, Names> = {
  schedulesList: () => ({ jobs: listSchedules().map(toScheduledJob) }),
  schedulesSessionsList: ({ scheduleId, limit }) => ({
    sessions: listSessions()
      .filter((session) => session.scheduleId === scheduleId)
      .slice(0, limit)
      .map(toSessionInfo),
  }),
  schedulesCreate: ({ id, recipe, cron }) => ({
    job: addSchedule(id, cron, () => saveRecipe(recipe).path),
  }),
  schedulesDelete: ({ scheduleId }) => removeSchedules(({ id }) => id === scheduleId),
  schedulesPause: ({ scheduleId }) => setPaused(scheduleId, true),
  schedulesUnpause: ({ scheduleId }) => setPaused(scheduleId, false),
  schedulesUpdate: ({ scheduleId, cron }) => ({ job: changeCron(scheduleId, cron) }),
  schedulesRunNow: ({ scheduleId }) => runSchedule(scheduleId),
  schedulesRunningJobKill: async ({ jobId }) => ({ message: await killRun(jobId) }),
  schedulesRunningJobInspect: ({ jobId }) => inspectRun(jobId),
}
