import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { type ChatMessage, ChatState, createUserMessage } from '../../core/chat/messages'
import type { SessionSnapshot } from '../../core/chat/snapshot'

interface Turn {
  message: ChatMessage
  /** The conversation with the message; none when it is there already. */
  messages?: readonly ChatMessage[]
  /** The conversation begins with it. */
  isFirst: boolean
}

const busyStates = new Set([
  ChatState.LoadingConversation,
  ChatState.Streaming,
  ChatState.Thinking,
  ChatState.Compacting,
])

const takesMessages = (snapshot: SessionSnapshot) =>
  snapshot.session !== undefined &&
  !busyStates.has(snapshot.chatState) &&
  !snapshot.activePromptAttemptId &&
  !snapshot.pendingCancelPromptAttemptId

/** The user's own last word, as long as nobody has answered it. */
function findUnanswered(messages: readonly ChatMessage[]): ChatMessage | undefined {
  const last = messages.at(-1)
  const isPrompt = last?.content.some(({ type }) => type === 'text' || type === 'image')
  return last?.role === 'user' && isPrompt ? last : undefined
}

/** What sending does to a session; nothing when it can't take a message now. */
export function planTurn(
  snapshot: SessionSnapshot | undefined,
  { msg, images }: ChatSubmission,
): Turn | undefined {
  if (!snapshot || !takesMessages(snapshot)) return undefined
  const { messages } = snapshot
  const text = msg.trim()
  if (!text && images.length === 0) {
    const message = findUnanswered(messages)
    return message && { message, isFirst: false }
  }
  const message = createUserMessage(msg, images)
  return {
    message,
    messages: text === '/clear' ? [] : [...messages, message],
    isFirst: messages.length === 0,
  }
}
