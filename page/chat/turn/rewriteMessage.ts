import { isAgentReachable } from '../../core/acp/isAgentReachable'
import type { ImageAttachment } from '../../core/chat/chatMessage'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { getTurnStatus, isTurnRunning } from '../../core/chat/turnStatus'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { createQueuedMessage, requeue } from '../../core/queue/queueChanges'
import { sessionApi } from '../../core/session/sessionApi'
import { allowsRewriting } from '../../core/session/updateMessage'
import type { EditMode } from '../messages/conversationActions'

export interface Rewrite {
  messageId: string
  text: string
  mode: EditMode
  images: readonly ImageAttachment[]
}

/** Starts an edit without waiting for its result. False if the session can't be changed now. */
export function rewriteMessage(
  sessionId: string,
  { messageId, text, mode, images }: Rewrite,
  callbacks: { onFinish: (error?: string) => void; onError: (error: unknown) => void },
): boolean {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const snapshot = getCurrentSnapshot()
  if (!snapshot || ['stopping', 'loading'].includes(getTurnStatus(snapshot))) return false
  if (!isAgentReachable()) return false
  if (mode === 'edit' && !allowsRewriting(snapshot)) return false
  const { onFinish, onError } = callbacks
  sessionApi
    .updateMessage(sessionId, messageId, text, mode, images, { getCurrentSnapshot, onFinish })
    .catch(onError)
  return true
}

/**
 * The same for what the user has typed. When it fails the words wait in the queue for another try,
 * and nothing else goes on in their place.
 */
export const editMessage = (
  sessionId: string,
  rewrite: Rewrite,
  { onFinish, onError }: Parameters<typeof rewriteMessage>[2],
): boolean =>
  rewriteMessage(sessionId, rewrite, {
    onFinish,
    onError(error) {
      const unsent = createQueuedMessage({ msg: rewrite.text, images: rewrite.images })
      chatQueueStore.update(sessionId, requeue({ ...unsent, isHeldBack: true }))
      // Otherwise the turn would seem to be cut off, and the message before it would go out again.
      if (!isTurnRunning(chatStoreReader.getSnapshot(sessionId)))
        chatStore.clearActivePromptAttempt(sessionId, 'cancelled')
      onError(error)
    },
  })
