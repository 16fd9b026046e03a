import { CircleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import { connectionLost } from '../../core/chat/keptFailures'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { getTurnStatus } from '../../core/chat/turnStatus'
import { useSessionPart } from '../../core/chat/useSessionPart'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { Button } from '../../ui/Button'
import { findCreditsExhaustedNotice } from '../messages/list/notices'
import { describeFailure } from './describeFailure'
import { chatMessages as messages } from './messages'

function findFailure(snapshot: SessionSnapshot | undefined): string | undefined {
  if (!snapshot || getTurnStatus(snapshot) !== 'idle') return undefined
  const { messages, submitError } = snapshot
  const last = messages.at(-1)
  // The conversation itself shows used-up credits and marks messages that were never sent.
  const isTold = (last && findCreditsExhaustedNotice(last)) || submitError === connectionLost
  return isTold ? undefined : submitError
}

/** Shows below the conversation why the last turn failed, until the next attempt. */
export function FailedTurn({ sessionId }: { sessionId: string }) {
  const intl = useIntl()
  const setView = useNavigation()
  const error = useSessionPart(sessionId, findFailure)
  if (!error) return null
  const { text, lacksProvider } = describeFailure(error, intl)
  return (
    <section
      data-testid="failed-turn"
      className="mt-6 flex gap-2 text-sm text-text-danger leading-5"
    >
      <CircleAlert className="mt-0.5 size-4 shrink-0" />
      <div className="wrap-anywhere min-w-0">
        <p className="whitespace-pre-wrap">{text}</p>
        {lacksProvider && (
          <Button
            variant="outline"
            size="sm"
            className="mt-2"
            onClick={() => setView('settings', { section: 'models' })}
          >
            {intl.formatMessage(messages.sendErrorProviderNotSetAction)}
          </Button>
        )}
      </div>
    </section>
  )
}
