import type { Recipe } from '../../../protocol/records/recipes'
import type { RunningJobInfo, ScheduledJob } from '../../../protocol/records/schedules'
import type { SessionInfo } from '../../../protocol/records/sessions'
import { askBackend } from '../../core/acp/askBackend'
import { createSharedRequests } from '../../core/sharedRequests'

// Everything that the page asks of the backend's scheduler. A schedule that belongs to a recipe of
// the library is made and changed by `scheduleRecipe`, and listed here like any other.

const lists = createSharedRequests<ScheduledJob[]>()
const sessionLists = createSharedRequests<SessionInfo[]>()

/** Lists that are asked for from now on come from new requests. */
export function resetScheduleRequests(): void {
  lists.forget()
  sessionLists.forget()
}

export const listSchedules = (): Promise<ScheduledJob[]> =>
  lists.join('', () =>
    askBackend(
      'Failed to list schedules',
      async (qem) => (await qem.schedulesList_unstable({})).jobs,
    ),
  )

/** The sessions of a schedule's runs. */
export const listScheduleSessions = (scheduleId: string, limit: number): Promise<SessionInfo[]> =>
  sessionLists.join(`${scheduleId}:${limit}`, () =>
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

/** Answers when the run is over, which may take hours. */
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
