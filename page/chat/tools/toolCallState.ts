import type { ToolConfirmation, ToolResponse } from '../../core/chat/messages'

/** A tool request of a message with what the rest of the conversation tells of it. */
export interface ToolCallState {
  readonly requestId: string
  readonly response?: ToolResponse
  readonly confirmation?: ToolConfirmation
  /** The call waits for the user's permission. */
  readonly isPending: boolean
}
