import { useMemo } from 'react'
import { type ElicitationValues, submitElicitation } from '../../core/agentRequests/elicitations'
import { ChatState } from '../../core/chat/chatMessage'
import { chatStoreReader } from '../../core/chat/store'
import { getErrorMessage } from '../../core/errors'
import { sessionApi } from '../../core/session/sessionApi'
import { followTurn } from '../../core/session/turnEnds'
import { showErrorToast } from '../../ui/toasts/showToast'
import { editMessage, type Rewrite } from './rewriteMessage'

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

/** Actions on a session's turns. The functions are stable for each session. */
export const useTurnActions = (sessionId: string) =>
  useMemo(
    () => ({
      submitElicitationResponse: (elicitationId: string, values: ElicitationValues) =>
        answerElicitation(sessionId, elicitationId, values),
      stopStreaming: () => sessionApi.stop(sessionId),
      onMessageUpdate: (
        messageId: string,
        text: string,
        mode: Rewrite['mode'],
        images: Rewrite['images'],
      ) =>
        editMessage(
          sessionId,
          { messageId, text, mode, images },
          {
            onFinish: followTurn(sessionId),
            onError(error) {
              console.error('Failed to edit message:', error)
              showErrorToast({ title: 'Failed to edit message', msg: getErrorMessage(error) })
            },
          },
        ),
    }),
    [sessionId],
  )
