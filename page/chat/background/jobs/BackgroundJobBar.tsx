import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useEverySecond } from '../../../core/hooks/useEverySecond'
import { cn } from '../../../ui/cn'
import { formatElapsedClock } from '../../status/elapsed'
import { BackgroundJobRow } from './BackgroundJobRow'
import type { BackgroundJob } from './backgroundJobs'
import { backgroundJobBarMessages as messages } from './messages'
import { PulsingDot } from './PulsingDot'
import { useJobTail } from './useJobTail'
import { useRunningJobs } from './useRunningJobs'

interface Props {
  /** Session whose screen shows the bar. Empty in the team chat. */
  sessionId: string
  className?: string
}

/** Lists the commands that are running in the background. */
export function BackgroundJobBar({ sessionId, className }: Props) {
  const { formatMessage } = useIntl()
  const jobs = useRunningJobs(sessionId)
  const [isOpen, setIsOpen] = useState(false)
  const [openJobId, setOpenJobId] = useState<string>()
  const openJob = jobs.find(({ id }) => id === openJobId)
  const tail = useJobTail(openJob)
  useEverySecond(jobs.length > 0)
  if (jobs.length === 0) return null

  const mine = jobs.filter((job) => !sessionId || job.sessionId === sessionId)
  const others = jobs.filter((job) => !mine.includes(job))
  const hasSections = mine.length > 0 && others.length > 0
  const now = Math.floor(Date.now() / 1000)
  const getElapsed = (startedAt: number) => formatElapsedClock(Math.max(0, now - startedAt))
  const oldest = Math.min(...jobs.map(({ startedAt }) => startedAt))

  const renderRow = (job: BackgroundJob) => (
    <BackgroundJobRow
      key={job.id}
      job={job}
      elapsed={getElapsed(job.startedAt)}
      badge={hasSections && others.includes(job) ? formatMessage(messages.otherSession) : undefined}
      tail={job === openJob ? tail : undefined}
      onToggle={() => setOpenJobId(job === openJob ? undefined : job.id)}
    />
  )
  const heading = (text: string) => (
    <h3 className="px-3 pt-2 pb-1 font-medium text-text-secondary text-xs">{text}</h3>
  )
  return (
    <section
      data-testid="background-job-bar"
      className={cn(
        'overflow-hidden rounded-lg border border-border-primary bg-background-secondary/50 text-[12.5px] leading-5',
        className,
      )}
    >
      <button
        type="button"
        data-testid="background-job-bar-summary"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
        className="flex h-9 w-full cursor-pointer items-center gap-2.5 px-3 text-left -outline-offset-2 hover:bg-background-secondary"
      >
        <PulsingDot />
        <span className="truncate">
          {formatMessage(messages.runningCount, { count: jobs.length })}
        </span>
        <span className="text-text-secondary tabular-nums">{getElapsed(oldest)}</span>
        <span className="ml-auto shrink-0 text-text-secondary">
          {formatMessage(isOpen ? messages.collapse : messages.details)}
        </span>
      </button>
      {isOpen && (
        <div className="thin-scrollbar max-h-80 overflow-y-auto border-border-primary border-t pb-1">
          {hasSections && heading(formatMessage(messages.sectionMine))}
          {mine.map(renderRow)}
          {hasSections && heading(formatMessage(messages.sectionOthers))}
          {others.map(renderRow)}
        </div>
      )}
    </section>
  )
}
