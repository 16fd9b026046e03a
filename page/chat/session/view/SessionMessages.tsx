import type { ComponentProps } from 'react'
import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { getShownMessages } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { ProgressiveMessageList } from '../../messages/list/ProgressiveMessageList'

/**
 * Minimum time between renders in milliseconds. Text may arrive faster than the screen can show it,
 * and each render reads the whole reply.
 */
const drawingGapMs = 30

const isUserMessage = ({ role }: ChatMessage) => role === 'user'

interface Props
  extends Omit<ComponentProps<typeof ProgressiveMessageList>, 'messages' | 'isUserMessage'> {
  chatState: ChatState
}

/** List of messages. The only part of the screen that renders again for streamed text. */
export function SessionMessages({ chatState, ...rest }: Props) {
  const messages = useSessionPart(rest.sessionId, getShownMessages, drawingGapMs)
  // Keeps the messages on screen while the conversation is reloaded.
  const isEmpty = messages.length === 0
  const shown = useFrozen(messages, isEmpty && chatState === ChatState.LoadingConversation)
  return <ProgressiveMessageList messages={shown} isUserMessage={isUserMessage} {...rest} />
}
