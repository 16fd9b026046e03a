import type { RefObject } from 'react'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import { cn } from '../../../ui/cn'
import { useMessageTime } from '../content/useMessageTime'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { ReplyActions } from './actions/ReplyActions'
import { MessageUsageStats } from './usage/MessageUsageStats'

interface Props extends Pick<ConversationActions, 'onRegenerate'> {
  message: ChatMessage
  /** Markdown source of the reply. */
  text: string
  /** Element that contains the rendered reply. */
  contentRef: RefObject<HTMLElement | null>
  /** Whether the message calls tools. Such intermediate messages have no actions. */
  callsTools: boolean
  hidesTime: boolean
  regenerateTarget: RegenerateTarget | undefined
}

/** Time, token usage and actions of a finished message, shown in the gap below it. */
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
