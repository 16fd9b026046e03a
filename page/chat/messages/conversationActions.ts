import type { ImageAttachment } from '../../core/chat/messages'
import type { ElicitationValues } from '../../core/requests/elicitations'

/** A user message that the agent can be asked to answer once more. */
export interface RegenerateTarget {
  /** Empty when the message has none. */
  readonly id: string
  readonly text: string
  readonly images: readonly ImageAttachment[]
}

/** Whether a changed message goes on here or in a new session. */
export type EditMode = 'edit' | 'fork'

/** What a conversation's rows can do to it. The same functions for as long as its screen lives. */
export interface ConversationActions {
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  /**
   * Puts a message in the place of an earlier one, here or in a new session, and runs it. False
   * when the session can't be changed now; then the user keeps the text.
   */
  onMessageUpdate: (
    messageId: string,
    text: string,
    mode: EditMode,
    images: readonly ImageAttachment[],
  ) => boolean
  /** Sends a user message again, as it was. */
  onResend: (message: RegenerateTarget) => void
  onRegenerate: (target: RegenerateTarget) => void
  /** False when the request no longer waits. */
  submitElicitationResponse: (elicitationId: string, values: ElicitationValues) => Promise<boolean>
}
