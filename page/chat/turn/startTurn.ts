import { isAcpReconnecting } from '../../core/acp/connection'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { getUserFacingErrorText } from '../../core/errors'
import { sessionApi } from '../../core/session/sessionApi'
import { markManualCompaction } from './compactionTracker'
import { planTurn } from './planTurn'

/**
 * Sends a message, or the last one again when it is empty. Answers at once: false when the session
 * can't take it now. `onFinish` hears when the turn has ended, unless the user stopped it.
 */
export function startTurn(
  sessionId: string,
  submission: ChatSubmission,
  onFinish: (error?: string) => void,
): boolean {
  if (isAcpReconnecting() || hasBackendStopped()) return false
  // Marked even when the message has to wait, because the composer sends it as soon as it can.
  if (submission.msg.trim() === '/compact') markManualCompaction(sessionId)
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const turn = planTurn(getCurrentSnapshot(), submission)
  if (!turn) return false

  if (turn.isFirst) dispatchAppEvent(AppEvents.SESSION_CREATED)
  if (turn.messages) chatStore.setMessages(sessionId, turn.messages)
  sessionApi
    .submitMessage(sessionId, turn.message, { getCurrentSnapshot, onFinish })
    .catch((error) => onFinish(getUserFacingErrorText(error)))
  return true
}
