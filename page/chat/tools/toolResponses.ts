import type { McpContent, ToolResponse } from '../../core/chat/messages'

/** Stopped: the turn ended before the call was answered. */
export type ToolStatus = 'loading' | 'success' | 'error' | 'stopped'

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
