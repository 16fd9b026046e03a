import type { ElicitationValues } from '../../core/agentRequests/elicitations'
import type { ImageAttachment } from '../../core/chat/chatMessage'

/** A user message for which a new reply can be requested. */
export interface RegenerateTarget {
  /** Message id; empty if the backend hasn't assigned one. */
  readonly id: string
  readonly text: string
  readonly images: readonly ImageAttachment[]
}

/** Whether an edited message replaces the original or starts a new session. */
export type EditMode = 'edit' | 'fork'

/** `refused` if the session can't be changed now, `cancelled` if the user decided against it. */
export type EditOutcome = 'sent' | 'refused' | 'cancelled'

/**
 * Actions that messages in a conversation can trigger. The functions are stable while the
 * conversation is mounted.
 */
export interface ConversationActions {
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  /**
   * Replaces an earlier message, in this or a new session, and sends it to the agent. The editor
   * stays open unless the message was sent.
   */
  onMessageUpdate: (
    messageId: string,
    text: string,
    mode: EditMode,
    images: readonly ImageAttachment[],
  ) => Promise<EditOutcome>
  /** Sends an undelivered or earlier user message again, unchanged. */
  onResend: (message: RegenerateTarget) => void
  onRegenerate: (target: RegenerateTarget) => void
  /** Resolves to false if the form is no longer pending. */
  submitElicitationResponse: (elicitationId: string, values: ElicitationValues) => Promise<boolean>
}
