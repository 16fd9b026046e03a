import { memo } from 'react'
import { useIntl } from 'react-intl'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { cn } from '../../../ui/cn'
import { AssistantMessage } from '../assistant/AssistantMessage'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { UserMessage } from '../user/UserMessage'
import { CreditsExhaustedNotice } from './CreditsExhaustedNotice'
import { InlineNotice } from './InlineNotice'
import { progressiveMessageListMessages as messages } from './messages'
import { findCreditsExhaustedNotice, findInlineMessageNotice } from './notices'
import type { MessageRowState } from './rowStates'

interface MessageRowProps extends ConversationActions {
  message: ChatMessage
  /** Index in the whole conversation. */
  index: number
  sessionId: string
  isUser: boolean
  /** Whether this is a user message that follows a reply. */
  isAfterReply: boolean
  /** Whether the agent is writing this message. */
  isStreaming: boolean
  /** Whether the message's turn is still running, so that tools without a result are working. */
  isTurnRunning: boolean
  /** Whether to explain a missing reply. */
  explainsSilence: boolean
  rowContext: MessageRowState
  /** Notifications from each tool request, in the order of the message. */
  toolNotifications: readonly (readonly SessionNotification[] | undefined)[]
  /** Notice that this reply is from another model than the previous one. */
  modelChangeMessage?: string
  /** Whether the message failed to reach the agent. */
  deliveryFailed: boolean
  regenerateTarget?: RegenerateTarget
}

function Message(props: MessageRowProps) {
  const { message, rowContext } = props
  if (props.isUser) {
    if (message.content.every(({ type }) => type === 'toolResponse')) return null
    return (
      <UserMessage
        sessionId={props.sessionId}
        message={message}
        onMessageUpdate={props.onMessageUpdate}
        onResend={props.onResend}
        deliveryFailed={props.deliveryFailed}
      />
    )
  }
  return (
    <AssistantMessage
      sessionId={props.sessionId}
      message={message}
      hideTimestamp={rowContext.hideTimestamp}
      toolStates={rowContext.toolStates}
      toolNotifications={props.toolNotifications}
      toolConfirmationShownInline={rowContext.toolConfirmationShownInline}
      isStreaming={props.isStreaming}
      isTurnRunning={props.isTurnRunning}
      explainsSilence={props.explainsSilence}
      append={props.append}
      submitElicitationResponse={props.submitElicitationResponse}
      onRegenerate={props.onRegenerate}
      regenerateTarget={props.regenerateTarget}
    />
  )
}

function Row(props: MessageRowProps) {
  const { message, index, isUser, rowContext, modelChangeMessage } = props
  const { formatMessage } = useIntl()
  const credits = findCreditsExhaustedNotice(message)
  const notice = credits ?? findInlineMessageNotice(message)
  if (notice) {
    return (
      <div data-testid="message-container" className="message-row">
        {credits ? <CreditsExhaustedNotice item={credits} /> : <InlineNotice item={notice} />}
      </div>
    )
  }
  const speaker = isUser ? formatMessage(messages.you) : 'Qem'
  return (
    <>
      {modelChangeMessage && (
        <div className="message-row">
          <InlineNotice item={{ msg: modelChangeMessage }} />
        </div>
      )}
      <article
        aria-label={speaker}
        data-testid="message-container"
        data-message-role={isUser ? 'user' : 'assistant'}
        data-message-index={isUser ? index : undefined}
        className={cn(
          'message-row',
          rowContext.isInToolCallChain && 'in-chain',
          props.isAfterReply && 'after-reply',
        )}
      >
        {/* For screen readers, which jump from heading to heading and may leave out names of articles. */}
        {/* biome-ignore lint/a11y/useHeadingContent: CSS content is read as well, and no search finds it */}
        <h2 data-name={speaker} className="sr-only select-none before:content-[attr(data-name)]" />
        <Message {...props} />
      </article>
    </>
  )
}

/** Shallow comparison of props, with `toolNotifications` compared item by item. */
function isSameRow(before: MessageRowProps, after: MessageRowProps): boolean {
  for (const name in after) {
    if (name === 'toolNotifications') continue
    if (Reflect.get(before, name) !== Reflect.get(after, name)) return false
  }
  const { toolNotifications: notifications } = after
  return (
    notifications.length === before.toolNotifications.length &&
    notifications.every((list, index) => list === before.toolNotifications[index])
  )
}

/** Memoized, so that text streaming into one message doesn't render the others. */
export const MessageRow = memo(Row, isSameRow)
