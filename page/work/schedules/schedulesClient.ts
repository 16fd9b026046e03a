import type { Recipe } from '../../../protocol/records/recipes'
import type { RunningJobInfo, ScheduledJob } from '../../../protocol/records/schedules'
import type { SessionInfo } from '../../../protocol/records/sessions'
import { askBackend } from '../../core/acp/askBackend'
import { createSharedRequests } from '../../core/sharedRequests'

// Requests to the backend's scheduler. Schedules of saved recipes are listed here too, but created
// and changed with `scheduleRecipe`.

const scheduleRequests = createSharedRequests<ScheduledJob[]>()
const sessionRequests = createSharedRequests<SessionInfo[]>()

/** Makes the next caller load fresh lists instead of joining a pending request. */
export function resetScheduleRequests(): void {
  scheduleRequests.forget()
  sessionRequests.forget()
}

export const listSchedules = (): Promise<ScheduledJob[]> =>
  scheduleRequests.join('', () =>
    askBackend(
      'Failed to list schedules',
      async (qem) => (await qem.schedulesList_unstable({})).jobs,
    ),
  )

/** Sessions of a schedule's latest runs. */
export const listScheduleSessions = (scheduleId: string, limit: number): Promise<SessionInfo[]> =>
  sessionRequests.join(`${scheduleId}:${limit}`, () =>
    askBackend('Failed to list schedule sessions', async (qem) => {
      return (await qem.schedulesSessionsList_unstable({ scheduleId, limit })).sessions
    }),
  )

const changeSchedules: typeof askBackend = async (fallback, ask) => {
  const answer = await askBackend(fallback, ask)
  resetScheduleRequests()
  return answer
}

export const createSchedule = (schedule: { id: string; recipe: Recipe; cron: string }) =>
  changeSchedules('Failed to create schedule', async (qem) => {
    return (await qem.schedulesCreate_unstable(schedule)).job
  })

export const updateSchedule = (scheduleId: string, cron: string): Promise<ScheduledJob> =>
  changeSchedules('Failed to update schedule', async (qem) => {
    return (await qem.schedulesUpdate_unstable({ scheduleId, cron })).job
  })

export const deleteSchedule = (scheduleId: string): Promise<void> =>
  changeSchedules('Failed to delete schedule', (qem) =>
    qem.schedulesDelete_unstable({ scheduleId }),
  )

export const pauseSchedule = (scheduleId: string): Promise<void> =>
  changeSchedules('Failed to pause schedule', (qem) => qem.schedulesPause_unstable({ scheduleId }))

export const unpauseSchedule = (scheduleId: string): Promise<void> =>
  changeSchedules('Failed to unpause schedule', (qem) =>
    qem.schedulesUnpause_unstable({ scheduleId }),
  )

/** Resolves when the run has ended, which can take hours. */
export const runScheduleNow = (scheduleId: string) =>
  changeSchedules('Failed to run schedule now', (qem) =>
    qem.schedulesRunNow_unstable({ scheduleId }),
  )

export const killRunningJob = (scheduleId: string): Promise<{ message: string }> =>
  changeSchedules('Failed to kill running job', (qem) =>
    qem.schedulesRunningJobKill_unstable({ jobId: scheduleId }),
  )

export const inspectRunningJob = (scheduleId: string): Promise<RunningJobInfo> =>
  askBackend('Failed to inspect running job', (qem) =>
    qem.schedulesRunningJobInspect_unstable({ jobId: scheduleId }),
  )
