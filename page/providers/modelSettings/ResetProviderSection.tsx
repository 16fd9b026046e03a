import { RefreshCw } from 'lucide-react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { clearDefaultModel } from '../../core/providers/models'
import { Button } from '../../ui/Button'
import { showErrorToast } from '../../ui/toasts/showToast'
import { resetProviderSectionMessages as messages } from './messages'

/** Deletes the choice of provider and model, which brings back the welcome screen. */
export function ResetProviderSection() {
  const { formatMessage } = useIntl()

  async function reset() {
    try {
      await clearDefaultModel()
      window.location.reload()
    } catch (error) {
      console.error('Failed to reset provider and model:', error)
      showErrorToast({ title: formatMessage(messages.resetButton), msg: getErrorMessage(error) })
    }
  }

  return (
    <div className="flex flex-col items-start gap-2">
      <Button
        variant="destructive"
        size="sm"
        className="h-auto min-h-8 max-w-full whitespace-normal py-1"
        onClick={reset}
      >
        <RefreshCw />
        {formatMessage(messages.resetButton)}
      </Button>
      <p className="text-text-quiet text-xs">{formatMessage(messages.resetDescription)}</p>
    </div>
  )
}
