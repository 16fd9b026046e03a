/*
 * Replaces the application when the check of the backend has failed, and offers the ways out. The
 * status of an external backend picks the heading and adds two buttons, one that opens the
 * settings and one that goes back to the local backend and restarts. A backend that has stopped in
 * this window overrides the text and swaps the retry button for one that replaces the window.
 */
import { useIntl } from 'react-intl'
import { useLocation } from 'react-router'
import type { BackendStatus } from '../../../bridge/records/backend'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { getErrorMessage } from '../../core/errors'
import { keepFirstMessage } from '../../core/session/startChat'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { ReplaceWindowButton } from '../../shell/notices/BackendStopped'
import { backendStopped } from '../../shell/notices/messages'
import { Button } from '../../ui/Button'
import { showErrorToast } from '../../ui/toasts/showToast'
import { onboardingGuardMessages as messages } from './messages'
import { Glyph, OnboardingScreen } from './OnboardingScreen'

interface Props {
  /** Status of an external backend; undefined for a local one. */
  external?: BackendStatus
  onRetry: () => void
}

/**
 * A missing status means a local backend. For an external one only the title depends on the kind:
 * 'unauthorized' gives the title about the token, while 'unreachable' gives the general one, both
 * with the same description.
 */
function findTexts(external?: BackendStatus) {
  if (!external)
    return {
      title: messages.checkProviderErrorTitle,
      description: messages.checkProviderErrorDescription,
    }
  return {
    title:
      external.kind === 'unauthorized'
        ? messages.tokenExpiredTitle
        : messages.externalBackendErrorTitle,
    description: messages.externalBackendErrorDescription,
  }
}

export function BackendErrorScreen({ external, onRetry }: Props) {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  const { state } = useLocation()
  // The description is a fallback. A non-empty message of the external status is shown instead,
  // and a stopped backend has its own text that beats both.
  const { title, description } = findTexts(external)
  // A stopped backend never restarts in this window, so reading this once is enough.
  const hasStopped = hasBackendStopped()

  // The order matters: if disabling the external backend rejects, no question is kept and no
  // restart follows, so the user stays on this screen and sees the reason in a toast.
  async function switchToLocal() {
    try {
      await hostBridge.disableExternalBackend()
      // A question that waits for the backend would be lost with the window.
      keepFirstMessage(state ?? {})
      hostBridge.restartApp()
    } catch (error) {
      console.error('Failed to switch back to the local backend:', error)
      showErrorToast({ title: formatMessage(messages.switchToLocal), msg: getErrorMessage(error) })
    }
  }

  return (
    <OnboardingScreen>
      <div role="alert" className="flex flex-col items-center gap-3 text-center">
        <Glyph />
        <h1 className="mt-3 font-medium text-2xl">{formatMessage(title)}</h1>
        <p className="whitespace-pre-line text-text-secondary [overflow-wrap:anywhere]">
          {(!hasStopped && external?.message) ||
            formatMessage(hasStopped ? backendStopped : description)}
        </p>
      </div>
      <div className="mx-auto mt-8 flex flex-col gap-2">
        {hasStopped ? (
          <ReplaceWindowButton autoFocus />
        ) : (
          <Button autoFocus onClick={onRetry}>
            {formatMessage(messages.retry)}
          </Button>
        )}
        {external && (
          <>
            <Button variant="outline" onClick={() => setView('settings', { section: 'hox' })}>
              {formatMessage(messages.reconnectHox)}
            </Button>
            <Button variant="outline" onClick={switchToLocal}>
              {formatMessage(messages.switchToLocal)}
            </Button>
          </>
        )}
      </div>
    </OnboardingScreen>
  )
}
