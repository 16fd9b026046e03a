import type { McpContent, ToolResponse } from '../../core/chat/messages'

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
