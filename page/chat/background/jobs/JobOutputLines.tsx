import { useIntl } from 'react-intl'
import type { BackgroundJob } from './backgroundJobs'
import { backgroundJobBarMessages as messages } from './messages'
import { parseRedirectTarget } from './redirectTarget'
import { analyzeSilentCommand, type SilentCommandTip } from './silentCommandTips'
import { type JobTail, tailLines } from './useJobTail'

const tips = {
  plainProgress: messages.tipPlainProgress,
  sshTty: messages.tipSshTty,
  silentTransfer: messages.tipSilentTransfer,
  pipedTail: messages.tipPipedTail,
} satisfies Record<SilentCommandTip, unknown>

/** Last lines of a job's output, or an explanation if there are none. */
export function JobOutputLines({ job, tail }: { job: BackgroundJob; tail: JobTail }) {
  const { formatMessage } = useIntl()
  const lines = tail.lines.length > 0 ? tail.lines : (job.logTail ?? []).slice(-tailLines)
  if (lines.length > 0)
    return (
      <pre className="whitespace-pre-wrap break-all px-2.5 py-2 font-mono leading-5">
        {lines.join('\n')}
        <span
          aria-hidden="true"
          className="ml-0.5 inline-block h-3.5 w-1.5 animate-pulse bg-text-secondary align-text-bottom"
        />
      </pre>
    )

  const isEmptyFile = tail.isReadable === true && tail.size === 0
  const note = parseRedirectTarget(job.command) ? messages.redirectShort : messages.noOutputYet
  return (
    <div className="space-y-1 px-2.5 py-2 text-text-secondary">
      <p>
        {formatMessage(
          tail.isReadable === false
            ? messages.logUnreadable
            : isEmptyFile
              ? messages.logFileEmpty
              : note,
        )}
      </p>
      {isEmptyFile &&
        analyzeSilentCommand(job.command).map((tip) => (
          <p key={tip} data-testid={`log-tip-${tip}`}>
            · {formatMessage(tips[tip])}
          </p>
        ))}
    </div>
  )
}
