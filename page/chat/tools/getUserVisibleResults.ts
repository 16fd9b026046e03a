import type { McpContent, ToolResponse } from '../../core/chat/chatMessage'

/** Leaves out results that are meant for the agent only. */
export const getUserVisibleResults = ({ toolResult }: ToolResponse): readonly McpContent[] =>
  toolResult.value.content.filter(
    ({ annotations }) => annotations?.audience?.includes('user') ?? true,
  )
