import '../content/actions.css'
import { memo, useRef } from 'react'
import { useIntl } from 'react-intl'
import {
  type ChatMessage,
  findElicitationRequest,
  findToolConfirmationRequest,
  getToolRequests,
} from '../../../core/chat/messages'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { ElicitationRequest } from '../../forms/ElicitationRequest'
import { ToolConfirmationCard } from '../../tools/approvals/ToolConfirmationCard'
import type { ToolCallState } from '../../tools/toolCallState'
import { ImagePreview } from '../content/ImagePreview'
import { ThinkingSection } from '../content/ThinkingSection'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { ReplyFooter } from './ReplyFooter'
import { OutputLimitNotice, SilentTurnNotice } from './ReplyNotices'
import { readReply } from './reply'
import { ThrottledMarkdown } from './ThrottledMarkdown'
import { ToolCalls } from './ToolCalls'

interface Props
  extends Pick<ConversationActions, 'append' | 'submitElicitationResponse' | 'onRegenerate'> {
  sessionId: string
  message: ChatMessage
  hideTimestamp: boolean
  /** One for each tool request, in the order of the message. */
  toolStates: readonly ToolCallState[]
  /** Likewise, what each running tool has told. */
  toolNotifications: readonly (readonly SessionNotification[] | undefined)[]
  /** The card of the tool call asks for the permission that this message holds. */
  toolConfirmationShownInline: boolean
  /** The agent is writing this message. */
  isStreaming: boolean
  /** The turn that the message belongs to runs, so a tool without an answer is at work. */
  isTurnRunning: boolean
  isLast: boolean
  regenerateTarget?: RegenerateTarget
}

/** Drawn again only when one of its properties changes. */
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
  const hasEnded = props.isLast && !isStreaming
  const isSilent =
    hasEnded && ![hasReply, callsTools, isCutOff, confirmation, elicitation].some(Boolean)

  // A row without anything in it takes no place.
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
