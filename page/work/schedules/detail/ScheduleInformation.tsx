import { useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { Card } from '../../../ui/Card'
import { describeSchedule } from '../cron/describeCron'
import { formatLocalDateTime } from '../formatLocalDateTime'
import { StateBadges } from '../StateBadges'
import { scheduleDetailViewMessages as messages } from './messages'

export function ScheduleInformation({ job }: { job: ScheduledJob }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const run = job.currentlyRunning ? job : undefined
  const lines = [
    [messages.scheduleLabel, describeSchedule(job.cron)],
    [messages.cronExpression, <code key="cron">{job.cron}</code>],
    [messages.recipeSource, job.source],
    [messages.lastRun, formatLocalDateTime(job.lastRun, intl)],
    [messages.currentSession, run?.currentSessionId],
    [messages.processStarted, run?.jobStartTime && formatLocalDateTime(run.jobStartTime, intl)],
  ] as const
  return (
    <Card role="article" className="gap-3 px-4">
      <div className="flex items-center gap-2">
        <h3 className="min-w-0 truncate font-medium text-base" title={job.id}>
          {job.id}
        </h3>
        <StateBadges job={job} running={messages.currentlyRunning} paused={messages.paused} />
      </div>
      <dl className="grid grid-cols-[auto_1fr] gap-x-4 gap-y-1.5">
        {lines.map(
          ([label, value]) =>
            value && (
              <div key={label.id} className="contents">
                <dt className="text-text-quiet">{formatMessage(label)}</dt>
                <dd className="[overflow-wrap:anywhere]">{value}</dd>
              </div>
            ),
        )}
      </dl>
    </Card>
  )
}
