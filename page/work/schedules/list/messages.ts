import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const schedulesViewMessages = {
  ...defineMessages({
    createSchedule: { id: 'schedulesView.createSchedule', defaultMessage: 'Create Schedule' },
    description: {
      id: 'schedulesView.description',
      defaultMessage:
        'Create and manage scheduled tasks to run recipes automatically at specified times.',
    },
    edit: { id: 'schedulesView.edit', defaultMessage: 'Edit' },
    hoxModeBanner: {
      id: 'schedulesView.hoxModeBanner',
      defaultMessage:
        'This window shows the schedules of your HOX deployment. Those of this computer are paused while no window uses the local backend.',
    },
    inspect: { id: 'schedulesView.inspect', defaultMessage: 'Inspect' },
    inspectError: { id: 'schedulesView.inspectError', defaultMessage: 'Inspect Job Error' },
    inspectNoInfo: {
      id: 'schedulesView.inspectNoInfo',
      defaultMessage: 'No detailed information available for this job',
    },
    jobInspection: { id: 'schedulesView.jobInspection', defaultMessage: 'Job Inspection' },
    jobKilled: { id: 'schedulesView.jobKilled', defaultMessage: 'Job Killed' },
    kill: { id: 'schedulesView.kill', defaultMessage: 'Kill' },
    killError: { id: 'schedulesView.killError', defaultMessage: 'Kill Job Error' },
    noSchedules: { id: 'schedulesView.noSchedules', defaultMessage: 'No schedules yet' },
    pause: { id: 'schedulesView.pause', defaultMessage: 'Pause' },
    pauseError: { id: 'schedulesView.pauseError', defaultMessage: 'Pause Schedule Error' },
    paused: { id: 'schedulesView.paused', defaultMessage: 'Paused' },
    refresh: { id: 'schedulesView.refresh', defaultMessage: 'Refresh' },
    refreshing: { id: 'schedulesView.refreshing', defaultMessage: 'Refreshing...' },
    resume: { id: 'schedulesView.resume', defaultMessage: 'Resume' },
    running: { id: 'schedulesView.running', defaultMessage: 'Running' },
    schedulePaused: { id: 'schedulesView.schedulePaused', defaultMessage: 'Schedule Paused' },
    scheduleUnpaused: { id: 'schedulesView.scheduleUnpaused', defaultMessage: 'Schedule Unpaused' },
    scheduleUpdated: { id: 'schedulesView.scheduleUpdated', defaultMessage: 'Schedule Updated' },
    scheduler: { id: 'schedulesView.scheduler', defaultMessage: 'Scheduler' },
    unpauseError: { id: 'schedulesView.unpauseError', defaultMessage: 'Unpause Schedule Error' },
  }),
  confirmDelete: defineMessage<{ id: MessageValue }>({
    id: 'schedulesView.confirmDelete',
    defaultMessage: 'Remove schedule "{id}"? The recipe will be kept.',
  }),
  errorPrefix: defineMessage<{ error: MessageValue }>({
    id: 'schedulesView.errorPrefix',
    defaultMessage: 'Error: {error}',
  }),
  lastRun: defineMessage<{ date: MessageValue }>({
    id: 'schedulesView.lastRun',
    defaultMessage: 'Last run: {date}',
  }),
  schedulePausedMsg: defineMessage<{ id: MessageValue }>({
    id: 'schedulesView.schedulePausedMsg',
    defaultMessage: 'Successfully paused schedule "{id}"',
  }),
  scheduleUnpausedMsg: defineMessage<{ id: MessageValue }>({
    id: 'schedulesView.scheduleUnpausedMsg',
    defaultMessage: 'Successfully unpaused schedule "{id}"',
  }),
  scheduleUpdatedMsg: defineMessage<{ id: MessageValue }>({
    id: 'schedulesView.scheduleUpdatedMsg',
    defaultMessage: 'Successfully updated schedule "{id}"',
  }),
}

export const removeScheduleLabel = defineMessage({
  id: 'recipesView.removeSchedule',
  defaultMessage: 'Remove Schedule',
})
