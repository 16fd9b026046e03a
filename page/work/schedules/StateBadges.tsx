/*
 * Shows up to two pills for a job. The two flags are checked independently, so a schedule that is
 * paused during a run gets both. The caller passes the texts as message descriptors, which are
 * formatted here.
 */
import { Pause } from 'lucide-react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../protocol/records/schedules'

interface Props {
  job: ScheduledJob
  running: MessageDescriptor
  paused: MessageDescriptor
}

/**
 * Holds what both pills share; each one appends its own background.
 */
const badge = 'flex shrink-0 items-center gap-1.5 rounded-full px-2 text-xs leading-5'

/** Badges for running and paused schedules. */
export function StateBadges({ job, running, paused }: Props) {
  const { formatMessage } = useIntl()
  return (
    <>
      {job.currentlyRunning && (
        <span className={`${badge} bg-background-success/25`}>
          <span className="size-2 animate-pulse rounded-full bg-background-success" />
          {formatMessage(running)}
        </span>
      )}
      {job.paused && (
        <span className={`${badge} bg-background-warning/25`}>
          <Pause className="size-3" />
          {formatMessage(paused)}
        </span>
      )}
    </>
  )
}
