/*
 * Turns the state of a download into one button: start, running or retry. Clicking calls
 * startPull, and the new state comes back through the pull property.
 */
import { Download, LoaderCircle, RefreshCw } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { localInferenceMessages as messages } from './messages'
import { type Pull, startPull } from './modelDownloads'

export function PullButton({ name, pull }: { name: string; pull: Pull | undefined }) {
  const { formatMessage } = useIntl()
  // Disabled while running, so a second click can't start the same download again. With blank
  // progress, the trim leaves just the word.
  if (pull && 'progress' in pull) {
    return (
      <Button
        variant="secondary"
        size="xs"
        disabled
        className="ml-auto text-xs tabular-nums disabled:opacity-100"
      >
        <LoaderCircle className="animate-spin" />
        {`${formatMessage(messages.tyvDownloading)} ${pull.progress}`.trim()}
      </Button>
    )
  }
  // A pull that gets this far has failed, hence the retry look.
  return (
    <Button
      variant="secondary"
      size="xs"
      className={cn('ml-auto text-xs', pull && 'text-text-danger')}
      onClick={() => startPull(name)}
    >
      {pull ? <RefreshCw /> : <Download />}
      {formatMessage(pull ? messages.tyvRetry : messages.tyvDownload)}
    </Button>
  )
}
