import { isAcpReconnecting } from '../../core/acp/connection'
import {
  ChatState,
  getPendingToolConfirmationIds,
  type ImageAttachment,
} from '../../core/chat/messages'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { chatStoreReader } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import type { EditMode } from '../messages/conversationActions'

export interface Rewrite {
  messageId: string
  text: string
  mode: EditMode
  images: readonly ImageAttachment[]
}

/** A conversation can be rewritten while the agent rests or waits for an approval. */
function allowsEdits({ chatState, messages }: SessionSnapshot): boolean {
  if (chatState !== ChatState.WaitingForUserInput) return chatState === ChatState.Idle
  return getPendingToolConfirmationIds(messages).size > 0
}

/** Answers at once: false when the session can't be changed now. */
export function rewriteMessage(
  sessionId: string,
  { messageId, text, mode, images }: Rewrite,
  callbacks: { onFinish: (error?: string) => void; onError: (error: unknown) => void },
): boolean {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const snapshot = getCurrentSnapshot()
  if (!snapshot || snapshot.pendingCancelPromptAttemptId || isAcpReconnecting()) return false
  if (mode === 'edit' && !allowsEdits(snapshot)) return false
  const { onFinish, onError } = callbacks
  sessionApi
    .updateMessage(sessionId, messageId, text, mode, images, { getCurrentSnapshot, onFinish })
    .catch(onError)
  return true
}
