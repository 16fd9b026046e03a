import { useIntl } from 'react-intl'
import { windowBackend } from '../../core/acp/windowBackend'
import { isSessionGoneError } from '../../core/errors'
import { useStore } from '../../core/store'
import { Button } from '../../ui/Button'
import { baseChatMessages as messages } from './messages'

interface Props {
  error: string
  isRetrying: boolean
  onRetry: () => void
  onGoHome: () => void
}

export function LoadError({ error, isRetrying, onRetry, onGoHome }: Props) {
  const { formatMessage } = useIntl()
  const { hasStopped } = useStore(windowBackend)
  // A stopped backend has its own message in the window, and a deleted chat can't be loaded again.
  const canRetry = !hasStopped && !isSessionGoneError(error)
  return (
    <div className="flex h-full flex-col items-center justify-center gap-4 p-8">
      <section
        role="alert"
        className="max-h-[60%] w-full max-w-lg overflow-auto rounded-xl border border-border-danger/40 bg-background-danger/10 p-4 text-center text-sm"
      >
        <h2 className="font-medium text-base text-text-danger">
          {formatMessage(messages.failedToLoadSession)}
        </h2>
        {canRetry && <p className="mt-1 whitespace-pre-wrap break-words">{error}</p>}
      </section>
      <div className="flex gap-2">
        {canRetry && (
          <Button variant="outline" disabled={isRetrying} onClick={onRetry}>
            {formatMessage(messages.retry)}
          </Button>
        )}
        <Button variant="outline" onClick={onGoHome}>
          {formatMessage(messages.goHome)}
        </Button>
      </div>
    </div>
  )
}
