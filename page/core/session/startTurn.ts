import { isAcpReconnecting } from '../acp/connection'
import { hasBackendStopped } from '../acp/windowBackend'
import type { ChatSubmission } from '../chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../chat/events'
import { type ChatMessage, createUserMessage } from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { getUserFacingErrorText } from '../errors'
import { createQueuedMessage } from '../queue/queueChanges'
import type { QueuedMessage } from '../queue/queueState'
import { keepSent } from '../queue/sentMessages'
import { submitMessage } from './submitMessage'

/** The user's own last word, as long as nobody has answered it. */
function findUnanswered(messages: readonly ChatMessage[]): ChatMessage | undefined {
  const last = messages.at(-1)
  const isPrompt = last?.content.some(({ type }) => type === 'text' || type === 'image')
  return last?.role === 'user' && isPrompt ? last : undefined
}

/** What the backend then tells of it is no second message, also where it has told of it before. */
function repeatUnanswered(sessionId: string, messages: readonly ChatMessage[]) {
  const message = findUnanswered(messages)
  if (message) chatStore.setMessages(sessionId, messages)
  return message
}

/** Puts the message into its conversation, which `/clear` empties instead. */
function show(
  sessionId: string,
  { id, content, images }: QueuedMessage,
  messages: readonly ChatMessage[],
): ChatMessage {
  const message = { ...createUserMessage(content, images), id }
  const isClear = content.trim() === '/clear'
  const place = isClear ? { earlier: [], replaced: messages } : { earlier: messages }
  keepSent(sessionId, message, place)
  if (messages.length === 0) dispatchAppEvent(AppEvents.SESSION_CREATED)
  chatStore.setMessages(sessionId, isClear ? [] : [...messages, message])
  return message
}

/**
 * Lets the agent answer a message, or the last one again when it is empty. Answers at once: false
 * when the session can't take it now. `onFinish` hears when the turn has ended, unless the user
 * stopped it.
 */
export function startTurn(
  sessionId: string,
  submission: ChatSubmission | QueuedMessage,
  onFinish: (error?: string) => void,
): boolean {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const snapshot = getCurrentSnapshot()
  if (!snapshot || getTurnStatus(snapshot) !== 'idle') return false
  if (isAcpReconnecting() || hasBackendStopped()) return false
  const queued = 'id' in submission ? submission : createQueuedMessage(submission)
  const isEmpty = !queued.content.trim() && queued.images.length === 0
  const message = isEmpty
    ? repeatUnanswered(sessionId, snapshot.messages)
    : show(sessionId, queued, snapshot.messages)
  if (!message) return false
  submitMessage(sessionId, message, { getCurrentSnapshot, onFinish }).catch((error) =>
    onFinish(getUserFacingErrorText(error)),
  )
  return true
}
