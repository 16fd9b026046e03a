import { isAcpReconnecting } from '../../core/acp/connection'
import type { ImageAttachment } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { getTurnStatus } from '../../core/chat/turnStatus'
import { sessionApi } from '../../core/session/sessionApi'
import { allowsRewriting } from '../../core/session/updateMessage'
import type { EditMode } from '../messages/conversationActions'

export interface Rewrite {
  messageId: string
  text: string
  mode: EditMode
  images: readonly ImageAttachment[]
}

/** Answers at once: false when the session can't be changed now. */
export function rewriteMessage(
  sessionId: string,
  { messageId, text, mode, images }: Rewrite,
  callbacks: { onFinish: (error?: string) => void; onError: (error: unknown) => void },
): boolean {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const snapshot = getCurrentSnapshot()
  if (!snapshot || getTurnStatus(snapshot) === 'stopping' || isAcpReconnecting()) return false
  if (mode === 'edit' && !allowsRewriting(snapshot)) return false
  const { onFinish, onError } = callbacks
  sessionApi
    .updateMessage(sessionId, messageId, text, mode, images, { getCurrentSnapshot, onFinish })
    .catch(onError)
  return true
}
