import { memo } from 'react'
import type { ToolRequest } from '../../../core/chat/messages'
import type { ToolStatus } from '../toolCallState'
import { getShortToolName } from '../toolNames'
import { ToolIconWithStatus } from './ToolIconWithStatus'
import { getToolHeaderText } from './toolHeaderText'

/** No window shows more in one line. */
const longestText = 400

interface Props {
  toolCall: ToolRequest['toolCall']['value']
  status: ToolStatus
}

/** A tool call in one line. */
export const ToolHeader = memo(({ toolCall, status }: Props) => (
  <>
    <ToolIconWithStatus toolName={getShortToolName(toolCall.name)} status={status} />
    <span className="truncate">{getToolHeaderText(toolCall).slice(0, longestText)}</span>
  </>
))
