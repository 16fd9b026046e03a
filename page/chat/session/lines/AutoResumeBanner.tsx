/*
 * Shows how the resumption of a cut-off turn stands and offers to cancel it. The phase decides the
 * rest: nothing when idle, a pulsing neutral line with the attempt and countdown while resuming,
 * and a still warning while waiting or exhausted. Only the exhausted phase has a retry button, as
 * no further attempt comes by itself then.
 */
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import type { AutoResume } from '../../background/cutOffTurns/useAutoResume'
import { useCountdown } from '../../status/useCountdown'
import { baseChatMessages as messages } from '../messages'
import { NoteLine } from './NoteLine'

/** Shows the progress of resuming a turn that was interrupted by a lost connection. */
export function AutoResumeBanner({ resume }: { resume: AutoResume }) {
  const { formatMessage } = useIntl()
  const { phase, max, nextAttempt: attempt } = resume
  // Called before the early return below, because React needs the same hooks in each render.
  // Outside the resuming phase it gets null, as there is no moment to count down to.
  const seconds = useCountdown(phase === 'resuming' ? resume.retryAt : null)
  if (phase === 'idle') return null
  const isResuming = phase === 'resuming'
  return (
    <NoteLine
      role="status"
      data-testid="auto-resume-banner"
      tone={isResuming ? 'neutral' : 'warning'}
      pulsing={isResuming}
    >
      <div className="flex flex-wrap items-center gap-x-3">
        <span>
          {phase === 'waiting' && formatMessage(messages.resumeWaiting)}
          {phase === 'exhausted' && formatMessage(messages.resumeExhausted, { max })}
          {isResuming && formatMessage(messages.resumeRunning, { attempt, max })}
          {seconds !== null && <> · {formatMessage(messages.resumeCountdown, { seconds })}</>}
        </span>
        {phase === 'exhausted' && (
          <Button variant="outline" size="xs" onClick={resume.retryNow}>
            {formatMessage(messages.resumeRetry)}
          </Button>
        )}
        <Button variant="link" size="xs" className="px-0" onClick={resume.cancel}>
          {formatMessage(messages.resumeCancel)}
        </Button>
      </div>
      {resume.hadSideEffects && (
        <p className="text-amber-700 text-xs dark:text-amber-400">
          {formatMessage(messages.resumeSideEffects)}
        </p>
      )}
    </NoteLine>
  )
}
