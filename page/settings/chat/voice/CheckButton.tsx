/*
 * Shows a button that runs one voice check, with the outcome beside it. The state belongs to the
 * parent and is shared between buttons: a running check disables them all, but only its own button
 * says so, and a result appears only beside the check it came from.
 */
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { kestroVoiceMessages as messages } from './messages'
import type { Check, useVoiceChecks } from './useVoiceChecks'

interface Props {
  check: Check
  checks: ReturnType<typeof useVoiceChecks>
}

/** Tests a voice service and shows the result. */
export function CheckButton({ check, checks: { running, result, run } }: Props) {
  const { formatMessage } = useIntl()
  const label = check === 'asr' ? messages.testAsr : messages.testTts
  // Decided by presence, so even an empty error text counts as a failure.
  const hasFailed = result?.error !== undefined
  return (
    <div className="flex items-center gap-3">
      <Button
        variant="outline"
        size="sm"
        disabled={running !== undefined}
        onClick={() => run(check)}
      >
        {formatMessage(running === check ? messages.testing : label)}
      </Button>
      {result?.check === check && (
        <p
          role={hasFailed ? 'alert' : 'status'}
          className={`min-w-0 text-xs [overflow-wrap:anywhere] ${hasFailed ? 'text-text-danger' : 'text-text-success'}`}
        >
          {result.error ?? formatMessage(messages.testOk)}
        </p>
      )}
    </div>
  )
}
