import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { ChatState } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { getErrorMessage } from '../../core/errors'
import { type ElicitationValues, submitElicitation } from '../../core/requests/elicitations'
import { sessionApi } from '../../core/session/sessionApi'
import { useStableCallback } from '../../core/useStableCallback'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { showErrorToast } from '../../ui/toasts/showToast'
import { reportTurnEnd } from './reportTurnEnd'
import { type Rewrite, rewriteMessage } from './rewriteMessage'
import { startTurn } from './startTurn'
import { steerTurn } from './steerTurn'

async function answerElicitation(
  sessionId: string,
  elicitationId: string,
  values: ElicitationValues,
): Promise<boolean> {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (!snapshot?.session || snapshot.chatState === ChatState.LoadingConversation) return false
  const isAnswered = submitElicitation(sessionId, elicitationId, values)
  if (!isAnswered)
    console.error('No pending ACP elicitation request found', { sessionId, elicitationId })
  return isAnswered
}

/** What can be done in a session's turns. The functions stay the same while the session does. */
export function useTurns(sessionId: string) {
  const intl = useIntl()
  const setView = useNavigation()

  const followTurn = useStableCallback(() => {
    const startedAt = Date.now()
    return (error?: string) => {
      const duration = Date.now() - startedAt
      reportTurnEnd({ sessionId, error, duration }, intl, () =>
        setView('settings', { section: 'models' }),
      )
    }
  })

  return useMemo(
    () => ({
      /** Answers at once: false when the session can't take the message now. */
      handleSubmit: (submission: ChatSubmission) => startTurn(sessionId, submission, followTurn()),
      onSteerQueuedMessage: (submission: ChatSubmission) => steerTurn(sessionId, submission),
      submitElicitationResponse: (elicitationId: string, values: ElicitationValues) =>
        answerElicitation(sessionId, elicitationId, values),
      stopStreaming: () => sessionApi.stop(sessionId),
      onMessageUpdate: (
        messageId: string,
        text: string,
        mode: Rewrite['mode'],
        images: Rewrite['images'],
      ) =>
        rewriteMessage(
          sessionId,
          { messageId, text, mode, images },
          {
            onFinish: followTurn(),
            onError(error) {
              console.error('Failed to edit message:', error)
              showErrorToast({ title: 'Failed to edit message', msg: getErrorMessage(error) })
            },
          },
        ),
    }),
    [sessionId, followTurn],
  )
}
