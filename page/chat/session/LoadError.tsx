import { useIntl } from 'react-intl'
import { windowBackend } from '../../core/acp/windowBackend'
import { isSessionGoneError } from '../../core/errors'
import { loadSessionInFolder } from '../../core/session/loadSession'
import { useStore } from '../../core/store'
import { Button } from '../../ui/Button'
import { dirSwitcherMessages } from '../composer/workingDir/messages'
import { baseChatMessages as messages } from './messages'

interface Props {
  sessionId: string
  error: string
  isRetrying: boolean
  onRetry: () => void
  onGoHome: () => void
}

export function LoadError({ sessionId, error, isRetrying, onRetry, onGoHome }: Props) {
  const { formatMessage } = useIntl()
  const { hasStopped } = useStore(windowBackend)
  // A stopped backend has its own message in the window, and a deleted chat can't be loaded again.
  const canRetry = !hasStopped && !isSessionGoneError(error)

  async function chooseFolder() {
    const [folder] = (await hostBridge.directoryChooser()).filePaths
    if (folder) await loadSessionInFolder(sessionId, folder)
  }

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
      <div className="flex flex-wrap justify-center gap-2">
        {canRetry && (
          <Button variant="outline" disabled={isRetrying} onClick={onRetry}>
            {formatMessage(messages.retry)}
          </Button>
        )}
        {/* The chat's folder may be gone. It may also lie on an unplugged drive, so only the user can
            tell. The folders of an external backend aren't those of this computer. */}
        {canRetry && !appConfig.get('QEM_EXTERNAL_BACKEND') && (
          <Button variant="outline" disabled={isRetrying} onClick={chooseFolder}>
            {formatMessage(dirSwitcherMessages.chooseDirectory)}
          </Button>
        )}
        <Button variant="outline" onClick={onGoHome}>
          {formatMessage(messages.goHome)}
        </Button>
      </div>
    </div>
  )
}
