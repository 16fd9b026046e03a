import { useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { BusyButton } from '../../../ui/BusyButton'
import { type JobTexts, useJobActions } from '../useJobActions'
import { scheduleDetailViewMessages as messages } from './messages'
import { useRunNow } from './useRunNow'

const texts: JobTexts = {
  titles: {
    pause: messages.schedulePaused,
    unpause: messages.scheduleUnpaused,
    kill: messages.jobKilled,
    inspect: messages.jobInspection,
  },
  failures: {
    pause: messages.pauseUnpauseError,
    unpause: messages.pauseUnpauseError,
    kill: messages.killJobError,
    inspect: messages.inspectJobError,
  },
  paused: messages.pausedMsg,
  unpaused: messages.unpausedMsg,
  noInspection: messages.inspectNoInfo,
}

interface Props {
  scheduleId: string
  /** Undefined while loading. */
  job?: ScheduledJob
  reload: () => Promise<void>
  onEdit: () => void
}

export function ScheduleButtons({ scheduleId, job, reload, onEdit }: Props) {
  const { formatMessage } = useIntl()
  const { act, busyIds } = useJobActions(texts, reload)
  const { runNow, isRequested } = useRunNow(scheduleId, reload)
  const isRunning = job?.currentlyRunning ?? false
  const isBusy = busyIds.length > 0 || (isRequested && !isRunning)

  return (
    <>
      <div className="flex flex-wrap gap-2">
        <BusyButton isBusy={isBusy || isRunning} onClick={runNow}>
          {formatMessage(messages.runScheduleNow)}
        </BusyButton>
        {job && (
          <>
            <BusyButton
              variant="outline"
              isBusy={isBusy}
              onClick={isRunning ? () => act('inspect', scheduleId) : onEdit}
            >
              {formatMessage(isRunning ? messages.inspectRunningJob : messages.editSchedule)}
            </BusyButton>
            <BusyButton
              variant="outline"
              isBusy={isBusy}
              onClick={() => act(isRunning ? 'kill' : job.paused ? 'unpause' : 'pause', scheduleId)}
            >
              {formatMessage(
                isRunning
                  ? messages.killRunningJob
                  : job.paused
                    ? messages.unpauseSchedule
                    : messages.pauseSchedule,
              )}
            </BusyButton>
          </>
        )}
      </div>
      {isRunning && (
        <p className="text-text-quiet">{formatMessage(messages.cannotModifyRunning)}</p>
      )}
      {job?.paused && <p className="text-text-quiet">{formatMessage(messages.pausedWarning)}</p>}
    </>
  )
}
