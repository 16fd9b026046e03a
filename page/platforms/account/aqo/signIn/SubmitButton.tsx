/*
 * Draws the submit button of the sign-in forms. While an attempt runs, it shows a spinner and
 * another label; `isReady` keeps it disabled until the form has its input.
 */
import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import { BusyButton } from '../../../../ui/BusyButton'
import { aqoAccountMessages as messages } from '../messages'

export function SubmitButton({ isRunning, isReady }: { isRunning: boolean; isReady: boolean }) {
  const { formatMessage } = useIntl()
  return (
    <BusyButton type="submit" isBusy={isRunning} disabled={!isReady} className="self-start">
      {isRunning && <LoaderCircle className="animate-spin" />}
      {formatMessage(isRunning ? messages.submitting : messages.submit)}
    </BusyButton>
  )
}
