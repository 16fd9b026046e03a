import type { RefObject } from 'react'
import type { ChatMessage } from '../../../core/chat/messages'
import { cn } from '../../../ui/cn'
import { useMessageTime } from '../content/messageTime'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { ReplyActions } from './actions/ReplyActions'
import { MessageUsageStats } from './usage/MessageUsageStats'

interface Props extends Pick<ConversationActions, 'onRegenerate'> {
  message: ChatMessage
  /** The Markdown source. */
  text: string
  /** The element that shows the text. */
  contentRef: RefObject<HTMLElement | null>
  /** A message that calls tools is a step on the way, so nothing is offered to do with it. */
  callsTools: boolean
  hidesTime: boolean
  regenerateTarget: RegenerateTarget | undefined
}

/** What is told of a finished message, and what can be done with it, in the gap below it. */
export function ReplyFooter(props: Props) {
  const { message, text, contentRef, callsTools, hidesTime } = props
  const { usage } = message.metadata
  const time = useMessageTime(message.created)
  if (hidesTime && !usage) return null
  return (
    <div
      className={cn(
        'message-actions absolute top-full flex items-center gap-3 whitespace-nowrap text-muted text-xs in-[.actions-always-on]:static',
        callsTools ? 'right-0 h-5' : 'h-[22px]',
      )}
    >
      {!hidesTime && <time>{time}</time>}
      {!callsTools && (
        <ReplyActions
          markdown={text}
          contentRef={contentRef}
          time={time}
          regenerateTarget={props.regenerateTarget}
          onRegenerate={props.onRegenerate}
        />
      )}
      {usage && <MessageUsageStats usage={usage} />}
    </div>
  )
}
