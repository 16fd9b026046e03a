import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../../../ui/Button'
import { aqoAccountMessages as messages } from '../messages'

export function SubmitButton({ isRunning, isReady }: { isRunning: boolean; isReady: boolean }) {
  const { formatMessage } = useIntl()
  return (
    <Button type="submit" className="self-start" disabled={isRunning || !isReady}>
      {isRunning && <LoaderCircle className="animate-spin" />}
      {formatMessage(isRunning ? messages.submitting : messages.submit)}
    </Button>
  )
}
