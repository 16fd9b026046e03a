import { useMemo } from 'react'
import type { CallToolResult, ToolRequest, ToolResponse } from '../../core/chat/chatMessage'
import { recallAppHeight } from '../../core/mcp/rememberedAppHeights'
import { loadLater } from '../../ui/loadLater'
import { createSuggestion } from '../composer/createSuggestion'

const McpAppRenderer = loadLater(
  async () => (await import('../../extensions/apps/McpAppRenderer')).McpAppRenderer,
  ({ resourceUri }) => (
    <div
      className="mt-6 mb-2 box-content border border-transparent"
      style={{ height: recallAppHeight(resourceUri) }}
    />
  ),
)

/**
 * Finds the app that shows a tool's result, and the tool's name without its extension's prefix.
 * Undefined when the result names no app.
 */
export function getMcpAppInfo(_meta: CallToolResult['_meta']) {
  const { ui, extensionName, toolName: fullName, toolNameIsActual } = _meta ?? {}
  if (!ui?.resourceUri || !extensionName || !fullName) return undefined
  const prefix = `${extensionName}__`
  const toolName =
    !toolNameIsActual && fullName.startsWith(prefix) ? fullName.slice(prefix.length) : fullName
  return toolName ? { resourceUri: ui.resourceUri, extensionName, toolName } : undefined
}

interface Props {
  toolRequest: ToolRequest
  toolResponse: ToolResponse
  sessionId: string
  append: (text: string) => void
}

export function McpAppEmbed({ toolRequest, toolResponse, sessionId, append }: Props) {
  const toolResult = toolResponse.toolResult.value
  const app = getMcpAppInfo(toolResult._meta)
  const args = toolRequest.toolCall.value.arguments
  const suggest = useMemo(() => createSuggestion(sessionId), [sessionId])
  const toolInput = useMemo(() => ({ arguments: args }), [args])
  return (
    app && (
      <McpAppRenderer
        key={app.resourceUri}
        {...app}
        toolInput={toolInput}
        toolResult={toolResult}
        sessionId={sessionId}
        append={append}
        suggest={suggest}
      />
    )
  )
}
