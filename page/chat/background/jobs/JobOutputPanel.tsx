import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { useCopy } from '../../../ui/useCopy'
import { pathBaseName } from '../../markdown/paths/localPaths'
import type { BackgroundJob } from './backgroundJobs'
import { JobOutputLines } from './JobOutputLines'
import { backgroundJobBarMessages as messages } from './messages'
import { PulsingDot } from './PulsingDot'
import { parseRedirectTarget } from './redirectTarget'
import { getLogFile, type JobTail, tailMs } from './useJobTail'

interface Props {
  job: BackgroundJob
  elapsed: string
  tail: JobTail
}

/** Output of a running job, with actions for its log. */
export function JobOutputPanel({ job, elapsed, tail }: Props) {
  const { formatMessage } = useIntl()
  const { copied, copy } = useCopy(1200)
  const redirectTarget = parseRedirectTarget(job.command)
  const file = getLogFile(job)

  async function openLog() {
    const { ok } = await hostBridge.openLocalFile(redirectTarget)
    const title = formatMessage(messages.openLog)
    if (!ok) showErrorToast({ title, msg: formatMessage(messages.logUnreadable) })
  }
  const copyButton = (text: string, label: string) => (
    <Button variant="ghost" size="xs" className="text-xs" onClick={() => copy(text)}>
      {copied === text ? formatMessage(messages.copied) : label}
    </Button>
  )

  return (
    <div className="mx-3 mb-2 overflow-hidden rounded-md border border-border-primary bg-background-primary text-xs">
      <div className="flex items-center gap-2 border-border-primary border-b py-1 pr-1 pl-2.5">
        <PulsingDot />
        <span className="uppercase">{formatMessage(messages.running)}</span>
        <span className="text-text-secondary tabular-nums">{elapsed}</span>
        {file && (
          <span className="ml-auto min-w-0">
            {copyButton(file, formatMessage(messages.stdoutTo, { name: pathBaseName(file) }))}
          </span>
        )}
      </div>
      <JobOutputLines job={job} tail={tail} />
      <div className="flex items-center gap-1 border-border-primary border-t p-1">
        {copyButton(job.command, formatMessage(messages.copyCommand))}
        {file && copyButton(file, formatMessage(messages.copyLogPath))}
        {redirectTarget && (
          <Button variant="ghost" size="xs" className="text-xs" onClick={openLog}>
            {formatMessage(messages.openLog)}
          </Button>
        )}
        <span className="ml-auto pr-1.5 text-text-secondary">
          {formatMessage(messages.tailLive, { seconds: tailMs / 1000 })}
        </span>
      </div>
    </div>
  )
}
