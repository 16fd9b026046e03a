import { Trash2 } from 'lucide-react'
import { memo } from 'react'
import { useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { BusyButton } from '../../../ui/BusyButton'
import { Card } from '../../../ui/Card'
import { cn } from '../../../ui/cn'
import { coversCard } from '../../../ui/coversCard'
import { describeSchedule } from '../cron/describeCron'
import { formatLocalDateTime } from '../formatLocalDateTime'
import { StateBadges } from '../StateBadges'
import type { JobAction } from '../useJobActions'
import { schedulesViewMessages as messages, removeScheduleLabel } from './messages'

export type CardAction = JobAction | 'open' | 'edit' | 'delete'

interface Props {
  job: ScheduledJob
  actionInProgress: boolean
  onAction: (action: CardAction, job: ScheduledJob) => void
}

export const findScheduleCard = (scheduleId: string) =>
  document.querySelector(`[data-schedule-card="${CSS.escape(scheduleId)}"]`)

/** Each refresh brings new records, but most of them have the same content as before. */
const isUnchanged = (before: Props, now: Props) =>
  before.actionInProgress === now.actionInProgress &&
  before.onAction === now.onAction &&
  JSON.stringify(before.job) === JSON.stringify(now.job)

export const ScheduleCard = memo(function ScheduleCard(props: Props) {
  const { job, actionInProgress, onAction } = props
  const intl = useIntl()
  const { formatMessage } = intl
  const timing = describeSchedule(job.cron)
  // Always two buttons that only change their action, so that they keep the focus.
  const actions = job.currentlyRunning
    ? (['inspect', 'kill'] as const)
    : (['edit', job.paused ? 'unpause' : 'pause'] as const)

  return (
    <Card
      role="article"
      data-schedule-card={job.id}
      className="relative flex-row flex-wrap items-center gap-x-6 gap-y-3 px-4 text-sm transition-colors [contain-intrinsic-size:auto_90px] [content-visibility:auto] hover:border-border-tertiary"
    >
      <div className="flex min-w-48 flex-1 flex-col gap-1">
        <div className="flex items-center gap-2">
          <h2 className="flex min-w-0 font-medium text-base">
            <button
              type="button"
              title={`${job.id}\n${timing}`}
              className={cn('truncate', coversCard)}
              onClick={() => onAction('open', job)}
            >
              {job.id}
            </button>
          </h2>
          <StateBadges job={job} running={messages.running} paused={messages.paused} />
        </div>
        <p className="line-clamp-2">{timing}</p>
        <p className="text-text-quiet text-xs">
          {formatMessage(messages.lastRun, { date: formatLocalDateTime(job.lastRun, intl) })}
        </p>
      </div>
      <div className="relative z-10 flex gap-2">
        {actions.map((action, at) => (
          <BusyButton
            variant="outline"
            key={at}
            size="sm"
            isBusy={actionInProgress}
            onClick={() => onAction(action, job)}
          >
            {formatMessage(action === 'unpause' ? messages.resume : messages[action])}
          </BusyButton>
        ))}
        <BusyButton
          variant="outline"
          size="sm"
          isBusy={actionInProgress}
          title={formatMessage(removeScheduleLabel)}
          aria-label={formatMessage(removeScheduleLabel)}
          onClick={() => onAction('delete', job)}
          className="text-text-danger"
        >
          <Trash2 />
        </BusyButton>
      </div>
    </Card>
  )
}, isUnchanged)
