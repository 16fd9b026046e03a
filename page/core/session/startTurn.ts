import { isAcpReconnecting } from '../acp/connection'
import { hasBackendStopped } from '../acp/windowBackend'
import type { ChatSubmission } from '../chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../chat/events'
import { type ChatMessage, createUserMessage } from '../chat/messages'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { getUserFacingErrorText } from '../errors'
import { createQueuedMessage } from '../queue/queueChanges'
import { isClearCommand, type QueuedMessage } from '../queue/queueState'
import { recordSent } from '../queue/sentMessages'
import { submitMessage } from './submitMessage'

/** The user's own last word, as long as nobody has answered it. */
function findUnanswered(messages: readonly ChatMessage[]): ChatMessage | undefined {
  const last = messages.at(-1)
  const isPrompt = last?.content.some(({ type }) => type === 'text' || type === 'image')
  return last?.role === 'user' && isPrompt ? last : undefined
}

/** Puts the message into its conversation, which `/clear` empties instead. */
function show(
  sessionId: string,
  { id, content, images }: QueuedMessage,
  messages: readonly ChatMessage[],
): ChatMessage {
  const message = { ...createUserMessage(content, images), id }
  const isClear = isClearCommand(content)
  const place = isClear ? { earlier: [], replaced: messages } : { earlier: messages }
  recordSent(sessionId, message, place)
  if (messages.length === 0) dispatchAppEvent(AppEvents.SESSION_CREATED)
  chatStore.setMessages(sessionId, isClear ? [] : [...messages, message])
  return message
}

/** The session's snapshot, if it can take a prompt now. */
function findFree(sessionId: string): SessionSnapshot | undefined {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const isFree = getTurnStatus(snapshot) === 'idle' && !isAcpReconnecting() && !hasBackendStopped()
  return isFree ? snapshot : undefined
}

/** Hears when the turn has ended, unless the user stopped it. */
type OnFinish = (error?: string) => void

function submit(sessionId: string, message: ChatMessage, onFinish: OnFinish) {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  submitMessage(sessionId, message, { getCurrentSnapshot, onFinish }).catch((error) =>
    onFinish(getUserFacingErrorText(error)),
  )
}

/** Lets the agent answer a message. Answers at once: false when the session can't take it now. */
export function startTurn(
  sessionId: string,
  submission: ChatSubmission | QueuedMessage,
  onFinish: OnFinish,
): boolean {
  const snapshot = findFree(sessionId)
  const queued = 'id' in submission ? submission : createQueuedMessage(submission)
  if (!snapshot || (!queued.content.trim() && queued.images.length === 0)) return false
  submit(sessionId, show(sessionId, queued, snapshot.messages), onFinish)
  return true
}

/**
 * Lets the agent answer the user's last message once more. False when it can't now, or when the
 * last word was not the user's.
 */
export function repeatTurn(sessionId: string, onFinish: OnFinish): boolean {
  const { messages } = findFree(sessionId) ?? {}
  const message = messages && findUnanswered(messages)
  if (!message) return false
  // What the backend then tells of the message is no second one, also if it has told of it before.
  chatStore.setMessages(sessionId, messages)
  submit(sessionId, message, onFinish)
  return true
}
