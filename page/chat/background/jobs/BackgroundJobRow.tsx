import { ChevronDown } from 'lucide-react'
import { cn } from '../../../ui/cn'
import type { BackgroundJob } from './backgroundJobs'
import { JobOutputPanel } from './JobOutputPanel'
import type { JobTail } from './useJobTail'

interface Props {
  job: BackgroundJob
  elapsed: string
  badge?: string
  /** End of the job's log. Set only if the row is open. */
  tail?: JobTail
  onToggle: () => void
}

export function BackgroundJobRow({ job, elapsed, badge, tail, onToggle }: Props) {
  return (
    <div>
      <button
        type="button"
        aria-expanded={tail !== undefined}
        title={job.command}
        onClick={onToggle}
        className="flex h-8 w-full cursor-pointer items-center gap-2.5 px-3 text-left -outline-offset-2 hover:bg-background-secondary"
      >
        <span aria-hidden="true" className="size-2 shrink-0 rounded-full bg-background-success" />
        <code className="min-w-0 flex-1 truncate text-xs">{job.command}</code>
        {badge && (
          <span className="shrink-0 rounded-sm bg-background-tertiary px-1.5 text-xs">{badge}</span>
        )}
        <span className="shrink-0 text-text-secondary tabular-nums">{elapsed}</span>
        <ChevronDown
          className={cn(
            'size-4 shrink-0 text-text-secondary transition-transform',
            tail && 'rotate-180',
          )}
        />
      </button>
      {tail && <JobOutputPanel job={job} elapsed={elapsed} tail={tail} />}
    </div>
  )
}
