import type { ToolConfirmation, ToolResponse } from '../../core/chat/chatMessage'

/** A tool request with its response and confirmation from the rest of the conversation. */
export interface ToolCallState {
  readonly requestId: string
  readonly response?: ToolResponse
  readonly confirmation?: ToolConfirmation
  /** True while the call waits for the user's permission. */
  readonly isPending: boolean
}

/** `pending` calls wait for permission; `stopped` ones had no result when their turn ended. */
export type ToolStatus = 'pending' | 'loading' | 'success' | 'error' | 'stopped'

export function getToolStatus(
  response: ToolResponse | undefined,
  isTurnRunning: boolean,
): ToolStatus {
  if (!response) return isTurnRunning ? 'loading' : 'stopped'
  return response.toolResult.value.isError ? 'error' : 'success'
}
