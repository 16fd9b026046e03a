import type { ComponentProps } from 'react'
import { type ChatMessage, ChatState } from '../../../core/chat/messages'
import { emptySnapshot } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { useFrozen } from '../../../core/useFrozen'
import { ProgressiveMessageList } from '../../messages/list/ProgressiveMessageList'

/** Words may come faster than a screen can show them, and each drawing reads the whole reply. */
const drawingGapMs = 30

const isUserMessage = ({ role }: ChatMessage) => role === 'user'

interface Props
  extends Omit<ComponentProps<typeof ProgressiveMessageList>, 'messages' | 'isUserMessage'> {
  chatState: ChatState
}

/** The one part of the screen that is drawn again for streamed words. */
export function SessionMessages({ chatState, ...rest }: Props) {
  const messages = useSessionPart(
    rest.sessionId,
    (snapshot) => snapshot?.messages ?? emptySnapshot.messages,
    drawingGapMs,
  )
  // A conversation that is loaded again stays on screen meanwhile.
  const shown = useFrozen(messages, chatState === ChatState.LoadingConversation)
  return <ProgressiveMessageList messages={shown} isUserMessage={isUserMessage} {...rest} />
}
