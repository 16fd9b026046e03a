import '../content/actions.css'
import { memo, useRef } from 'react'
import { useIntl } from 'react-intl'
import {
  type ChatMessage,
  findElicitationRequest,
  findToolConfirmationRequest,
  getToolRequests,
} from '../../../core/chat/chatMessage'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { ElicitationRequest } from '../../forms/ElicitationRequest'
import { ToolConfirmationCard } from '../../tools/approvals/ToolConfirmationCard'
import type { ToolCallState } from '../../tools/toolCallState'
import { ImagePreview } from '../content/ImagePreview'
import { ThinkingSection } from '../content/ThinkingSection'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { ReplyFooter } from './ReplyFooter'
import { OutputLimitNotice, SilentTurnNotice } from './ReplyNotices'
import { readReply } from './readReply'
import { ThrottledMarkdown } from './ThrottledMarkdown'
import { ToolCalls } from './ToolCalls'

interface Props
  extends Pick<ConversationActions, 'append' | 'submitElicitationResponse' | 'onRegenerate'> {
  sessionId: string
  message: ChatMessage
  hideTimestamp: boolean
  /** State of each tool request, in the order of the message. */
  toolStates: readonly ToolCallState[]
  /** Notifications from each tool request, in the same order. */
  toolNotifications: readonly (readonly SessionNotification[] | undefined)[]
  /** Whether the permission request in this message is shown on the card of its tool call. */
  toolConfirmationShownInline: boolean
  /** Whether the agent is writing this message. */
  isStreaming: boolean
  /** Whether the message's turn is still running, so that tools without a result are working. */
  isTurnRunning: boolean
  /** Whether to explain a missing reply. */
  explainsSilence: boolean
  regenerateTarget?: RegenerateTarget
}

/** Renders a message of the agent. Memoized, because conversations can be long. */
export const AssistantMessage = memo(function AssistantMessage(props: Props) {
  const { sessionId, message, isStreaming, regenerateTarget, onRegenerate } = props
  const intl = useIntl()
  const content = useRef<HTMLDivElement>(null)
  const { text, images, thinking } = readReply(message, intl)
  const { outputTokenLimitReached: isCutOff, fallbackContent } = message.metadata
  const toolRequests = getToolRequests(message)
  const confirmation = findToolConfirmationRequest(message)
  const elicitation = findElicitationRequest(message)

  const hasReply = text !== '' || images.length > 0
  const callsTools = toolRequests.length > 0
  const asksForTool = confirmation && !props.toolConfirmationShownInline
  const isSilent =
    props.explainsSilence &&
    ![hasReply, callsTools, isCutOff, confirmation, elicitation].some(Boolean)

  // An empty element would leave a gap in the conversation.
  const parts = [thinking, hasReply, callsTools, isCutOff, isSilent, asksForTool, elicitation]
  if (!parts.some(Boolean)) return null

  return (
    <div className="message relative flex max-w-[90%] flex-col gap-2">
      {thinking && (
        <ThinkingSection content={thinking} isExpanded={isStreaming && !hasReply && !callsTools} />
      )}
      {text && (
        <ThrottledMarkdown
          ref={content}
          content={text}
          isStreaming={isStreaming && !callsTools && images.length === 0}
        />
      )}
      {images.map((image, index) => (
        <ImagePreview key={index} src={image} />
      ))}
      {callsTools && (
        <ToolCalls
          requests={toolRequests}
          states={props.toolStates}
          notifications={props.toolNotifications}
          sessionId={sessionId}
          isStreamingMessage={props.isTurnRunning}
          append={props.append}
        />
      )}
      {isCutOff && <OutputLimitNotice hasContent={!fallbackContent} />}
      {isSilent && (
        <SilentTurnNotice regenerateTarget={regenerateTarget} onRegenerate={onRegenerate} />
      )}
      {asksForTool && (
        <ToolConfirmationCard sessionId={sessionId} actionRequiredContent={confirmation} />
      )}
      {elicitation && (
        <ElicitationRequest
          sessionId={sessionId}
          isCancelledMessage={elicitation.data.isCancelled === true}
          isClicked={elicitation.data.isSubmitted === true}
          actionRequiredContent={elicitation}
          onSubmit={props.submitElicitationResponse}
        />
      )}
      {(hasReply || callsTools) && !isStreaming && (
        <ReplyFooter
          message={message}
          text={text}
          contentRef={content}
          callsTools={callsTools}
          hidesTime={callsTools && props.hideTimestamp}
          regenerateTarget={regenerateTarget}
          onRegenerate={onRegenerate}
        />
      )}
    </div>
  )
})
