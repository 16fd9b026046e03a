import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { ChatState } from '../../core/chat/messages'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../../core/chat/store'
import { useSessionPart } from '../../core/chat/useSessionPart'
import { getErrorMessage } from '../../core/errors'
import { type ElicitationValues, submitElicitation } from '../../core/requests/elicitations'
import { sessionApi } from '../../core/session/sessionApi'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { useHeld } from '../../core/useHeld'
import { useStableCallback } from '../../core/useStableCallback'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { showErrorToast } from '../../ui/toasts/showToast'
import type { ChatSubmission } from '../composer/chatSubmission'
import { useLoadedSession, useRenames } from './sessionUpkeep'
import { reportTurnEnd } from './turn/reportTurnEnd'
import { type Rewrite, rewriteMessage } from './turn/rewriteMessage'
import { startTurn } from './turn/startTurn'
import { steerTurn } from './turn/steerTurn'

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

/** A turn that has outlived the connection of its prompt is one like any other to the user. */
function getShownState(snapshot: SessionSnapshot | undefined): ChatState {
  const { chatState = ChatState.LoadingConversation, activeRunId } = snapshot ?? {}
  return chatState === ChatState.Idle && activeRunId ? ChatState.Streaming : chatState
}

/** A session with its turns, for the screen that shows it. */
export function useChat(sessionId: string, isActive: boolean) {
  const turns = useTurns(sessionId)
  const retrySessionLoad = useLoadedSession(sessionId, isActive, turns.handleSubmit)
  useRenames(sessionId)

  const chatState = useSessionPart(sessionId, getShownState)
  const loadError = useSessionPart(sessionId, (snapshot) => snapshot?.sessionLoadError)
  const hasActiveRun = useSessionPart(sessionId, (snapshot) => !!snapshot?.activeRunId)
  return {
    ...turns,
    chatState,
    hasActiveRun,
    isBusy: chatState !== ChatState.Idle || hasActiveRun,
    /** Stays until another try has ended. */
    sessionLoadError: useHeld(loadError, chatState === ChatState.LoadingConversation),
    session: useSessionPart(sessionId, (snapshot) => snapshot?.session),
    tokenState: useSessionPart(sessionId, (snapshot) => snapshot?.tokenState),
    isStopping: useSessionPart(sessionId, (snapshot) => !!snapshot?.pendingCancelPromptAttemptId),
    updateSession(change: (session: SessionRecord) => SessionRecord) {
      const session = chatStoreReader.getSnapshot(sessionId)?.session
      if (session) chatStore.setSessionMetadata(sessionId, change(session))
    },
    retrySessionLoad,
  }
}
