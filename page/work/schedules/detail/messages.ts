import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const scheduleDetailViewMessages = {
  ...defineMessages({
    actions: { id: 'scheduleDetailView.actions', defaultMessage: 'Actions' },
    cannotModifyRunning: {
      id: 'scheduleDetailView.cannotModifyRunning',
      defaultMessage: "Cannot trigger or modify a schedule while it's already running.",
    },
    cronExpression: { id: 'scheduleDetailView.cronExpression', defaultMessage: 'Cron Expression:' },
    currentSession: { id: 'scheduleDetailView.currentSession', defaultMessage: 'Current Session:' },
    currentlyRunning: {
      id: 'scheduleDetailView.currentlyRunning',
      defaultMessage: 'Currently Running',
    },
    editSchedule: { id: 'scheduleDetailView.editSchedule', defaultMessage: 'Edit Schedule' },
    idLabel: { id: 'scheduleDetailView.idLabel', defaultMessage: 'ID:' },
    inspectJobError: {
      id: 'scheduleDetailView.inspectJobError',
      defaultMessage: 'Inspect Job Error',
    },
    inspectNoInfo: {
      id: 'scheduleDetailView.inspectNoInfo',
      defaultMessage: 'No detailed information available',
    },
    inspectRunningJob: {
      id: 'scheduleDetailView.inspectRunningJob',
      defaultMessage: 'Inspect Running Job',
    },
    jobInspection: { id: 'scheduleDetailView.jobInspection', defaultMessage: 'Job Inspection' },
    jobKilled: { id: 'scheduleDetailView.jobKilled', defaultMessage: 'Job Killed' },
    killJobError: { id: 'scheduleDetailView.killJobError', defaultMessage: 'Kill Job Error' },
    killRunningJob: { id: 'scheduleDetailView.killRunningJob', defaultMessage: 'Kill Running Job' },
    lastRun: { id: 'scheduleDetailView.lastRun', defaultMessage: 'Last Run:' },
    loadingSchedule: {
      id: 'scheduleDetailView.loadingSchedule',
      defaultMessage: 'Loading schedule...',
    },
    loadingSessions: {
      id: 'scheduleDetailView.loadingSessions',
      defaultMessage: 'Loading sessions...',
    },
    noSessions: {
      id: 'scheduleDetailView.noSessions',
      defaultMessage: 'No sessions found for this schedule.',
    },
    pauseSchedule: { id: 'scheduleDetailView.pauseSchedule', defaultMessage: 'Pause Schedule' },
    pauseUnpauseError: {
      id: 'scheduleDetailView.pauseUnpauseError',
      defaultMessage: 'Pause/Unpause Error',
    },
    paused: { id: 'scheduleDetailView.paused', defaultMessage: 'Paused' },
    pausedWarning: {
      id: 'scheduleDetailView.pausedWarning',
      defaultMessage:
        'This schedule is paused and will not run automatically. Use "Run Schedule Now" to trigger it manually or unpause to resume automatic execution.',
    },
    processStarted: { id: 'scheduleDetailView.processStarted', defaultMessage: 'Process Started:' },
    recentSessions: { id: 'scheduleDetailView.recentSessions', defaultMessage: 'Recent Sessions' },
    recipeSource: { id: 'scheduleDetailView.recipeSource', defaultMessage: 'Recipe Source:' },
    runScheduleError: {
      id: 'scheduleDetailView.runScheduleError',
      defaultMessage: 'Run Schedule Error',
    },
    runScheduleNow: { id: 'scheduleDetailView.runScheduleNow', defaultMessage: 'Run Schedule Now' },
    scheduleCompleted: {
      id: 'scheduleDetailView.scheduleCompleted',
      defaultMessage: 'Run completed',
    },
    scheduleDetails: {
      id: 'scheduleDetailView.scheduleDetails',
      defaultMessage: 'Schedule Details',
    },
    scheduleInformation: {
      id: 'scheduleDetailView.scheduleInformation',
      defaultMessage: 'Schedule Information',
    },
    scheduleLabel: { id: 'scheduleDetailView.scheduleLabel', defaultMessage: 'Schedule:' },
    scheduleNotFoundError: {
      id: 'scheduleDetailView.scheduleNotFoundError',
      defaultMessage: 'Schedule not found',
    },
    schedulePaused: { id: 'scheduleDetailView.schedulePaused', defaultMessage: 'Schedule Paused' },
    scheduleUnpaused: {
      id: 'scheduleDetailView.scheduleUnpaused',
      defaultMessage: 'Schedule Unpaused',
    },
    scheduleUpdated: {
      id: 'scheduleDetailView.scheduleUpdated',
      defaultMessage: 'Schedule Updated',
    },
    unpauseSchedule: {
      id: 'scheduleDetailView.unpauseSchedule',
      defaultMessage: 'Unpause Schedule',
    },
    updateScheduleError: {
      id: 'scheduleDetailView.updateScheduleError',
      defaultMessage: 'Update Schedule Error',
    },
  }),
  completedSession: defineMessage<{ sessionId: MessageValue }>({
    id: 'scheduleDetailView.completedSession',
    defaultMessage: 'Session: {sessionId}',
  }),
  created: defineMessage<{ date: MessageValue }>({
    id: 'scheduleDetailView.created',
    defaultMessage: 'Created: {date}',
  }),
  dir: defineMessage<{ path: MessageValue }>({
    id: 'scheduleDetailView.dir',
    defaultMessage: 'Dir: {path}',
  }),
  errorPrefix: defineMessage<{ error: MessageValue }>({
    id: 'scheduleDetailView.errorPrefix',
    defaultMessage: 'Error: {error}',
  }),
  messages: defineMessage<{ count: MessageValue }>({
    id: 'scheduleDetailView.messages',
    defaultMessage: 'Messages: {count}',
  }),
  pausedMsg: defineMessage<{ id: MessageValue }>({
    id: 'scheduleDetailView.pausedMsg',
    defaultMessage: 'Paused "{id}"',
  }),
  sessionId: defineMessage<{ id: MessageValue }>({
    id: 'scheduleDetailView.sessionId',
    defaultMessage: 'Session ID: {id}',
  }),
  unpausedMsg: defineMessage<{ id: MessageValue }>({
    id: 'scheduleDetailView.unpausedMsg',
    defaultMessage: 'Unpaused "{id}"',
  }),
  updatedMsg: defineMessage<{ id: MessageValue }>({
    id: 'scheduleDetailView.updatedMsg',
    defaultMessage: 'Updated "{id}"',
  }),
  viewingScheduleId: defineMessage<{ id: MessageValue }>({
    id: 'scheduleDetailView.viewingScheduleId',
    defaultMessage: 'Viewing Schedule ID: {id}',
  }),
}
