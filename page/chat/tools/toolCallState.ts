import type { McpContent, ToolConfirmation, ToolResponse } from '../../core/chat/messages'

/** A tool request of a message with what the rest of the conversation tells of it. */
export interface ToolCallState {
  readonly requestId: string
  readonly response?: ToolResponse
  readonly confirmation?: ToolConfirmation
  /** The call waits for the user's permission. */
  readonly isPending: boolean
}

/** Pending: the user has yet to allow the call. Stopped: the turn ended before it was answered. */
export type ToolStatus = 'pending' | 'loading' | 'success' | 'error' | 'stopped'

export function getToolStatus(
  response: ToolResponse | undefined,
  isTurnRunning: boolean,
): ToolStatus {
  if (!response) return isTurnRunning ? 'loading' : 'stopped'
  return response.toolResult.value.isError ? 'error' : 'success'
}

/** Tools also answer what only the agent is to read. */
export const getUserVisibleResults = ({ toolResult }: ToolResponse): readonly McpContent[] =>
  toolResult.value.content.filter(
    ({ annotations }) => annotations?.audience?.includes('user') ?? true,
  )
