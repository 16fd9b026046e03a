import type { ToolConfirmation, ToolRequest, ToolResponse } from '../../core/chat/chatMessage'
import type { SessionNotification } from '../../core/chat/snapshot'
import { cn } from '../../ui/cn'
import { useDecisions } from './approvals/rememberedDecisions'
import { ToolApproval } from './approvals/ToolApproval'
import { McpAppEmbed } from './McpAppEmbed'
import { ToolCallView } from './ToolCallView'
import { TodoPanel } from './todo/TodoPanel'
import { isPlanCall } from './todo/todoPlan'

export interface ToolCallProps {
  sessionId?: string
  toolRequest: ToolRequest
  toolResponse?: ToolResponse
  /** Progress, logs and output that the call has reported so far. */
  notifications?: readonly SessionNotification[]
  /** Whether the turn that the call belongs to is still running. */
  isStreamingMessage: boolean
  isPendingApproval: boolean
  confirmationContent?: ToolConfirmation
  /** Sends a text as the user's next message. */
  append: (text: string) => void
}

/** A tool call with its result, or with the question whether it may run. */
export function ToolCallWithResponse(props: ToolCallProps) {
  const { sessionId, toolRequest, toolResponse, isPendingApproval, confirmationContent } = props
  const findDecision = useDecisions()
  const toolCall = toolRequest.toolCall.value
  const { content } = toolCall.arguments
  const plan = isPlanCall(toolCall.name) && typeof content === 'string' ? content : undefined
  const question = isPendingApproval &&
    sessionId &&
    confirmationContent && {
      ...confirmationContent,
      sessionId,
      arguments: { ...toolCall.arguments, ...confirmationContent.arguments },
    }
  const isAsking = !!question && !findDecision(question)
  const card =
    plan === undefined ? (
      <ToolCallView {...props} toolCall={toolCall} />
    ) : (
      <TodoPanel content={plan} className={question ? 'border-0' : undefined} />
    )

  if (!toolCall.name) return null
  if (plan !== undefined && !question) return card
  return (
    <>
      <div
        className={cn(
          'rounded-lg border border-border-primary text-sm',
          isAsking && 'border-amber-500/60',
        )}
      >
        {!isAsking && card}
        {question && <ToolApproval confirmation={question} isAsking={isAsking} />}
      </div>
      {toolResponse && sessionId && !isPendingApproval && (
        <McpAppEmbed
          toolRequest={toolRequest}
          toolResponse={toolResponse}
          sessionId={sessionId}
          append={props.append}
        />
      )}
    </>
  )
}
