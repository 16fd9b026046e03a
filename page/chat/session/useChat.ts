import { windowBackend } from '../../core/acp/windowBackend'
import { ChatState } from '../../core/chat/chatMessage'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../../core/chat/store'
import { getTurnStatus } from '../../core/chat/turnStatus'
import { useSessionPart } from '../../core/chat/useSessionPart'
import { useFrozen } from '../../core/hooks/useFrozen'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { useStore } from '../../core/store'
import { useTurnActions } from '../turn/useTurnActions'
import { useLoadedSession } from './refreshSession'
import { useRenames } from './useRenames'

/** Shows a turn that goes on after a lost connection like any other running turn. */
function getShownState(snapshot: SessionSnapshot | undefined): ChatState {
  const { chatState = ChatState.LoadingConversation } = snapshot ?? {}
  const isOutlived = chatState === ChatState.Idle && getTurnStatus(snapshot) === 'outlived'
  return isOutlived ? ChatState.Streaming : chatState
}

/** State and actions of a session for its screen. */
export function useChat(sessionId: string, isActive: boolean) {
  const turns = useTurnActions(sessionId)
  const retrySessionLoad = useLoadedSession(sessionId, isActive)
  useRenames(sessionId)

  const chatState = useSessionPart(sessionId, getShownState)
  const loadError = useSessionPart(sessionId, (snapshot) => snapshot?.sessionLoadError)
  // Keeps the error during a retry.
  const sessionLoadError = useFrozen(loadError, chatState === ChatState.LoadingConversation)
  const hasMessages = useSessionPart(sessionId, (snapshot) => !!snapshot?.messages.length)
  const isLeftToRead = useStore(windowBackend).hasStopped && hasMessages
  const hasActiveRun = useSessionPart(sessionId, (snapshot) => !!snapshot?.activeRunId)
  return {
    ...turns,
    chatState,
    hasActiveRun,
    isBusy: chatState !== ChatState.Idle || hasActiveRun,
    /** Undefined if the backend has stopped but the conversation can still be read. */
    sessionLoadError: isLeftToRead ? undefined : sessionLoadError,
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
