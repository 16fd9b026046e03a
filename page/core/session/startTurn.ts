import { isAgentReachable } from '../acp/isAgentReachable'
import { AppEvents, dispatchAppEvent } from '../appEvents'
import { type ChatMessage, createUserMessage } from '../chat/chatMessage'
import type { ChatSubmission } from '../chat/chatSubmission'
import { isPrompt } from '../chat/messageRoles'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { getUserFacingErrorText } from '../errors'
import { createQueuedMessage } from '../queue/queueChanges'
import { isClearCommand, type QueuedMessage } from '../queue/queueState'
import { recordSent } from '../queue/sentMessages'
import { submitMessage } from './submitMessage'

/** Returns the last message if it is the user's, which means that it has no reply yet. */
function findUnanswered(messages: readonly ChatMessage[]): ChatMessage | undefined {
  const last = messages.at(-1)
  return last && isPrompt(last) ? last : undefined
}

/** Adds the message to the conversation. `/clear` empties the conversation instead. */
function show(
  sessionId: string,
  { id, content, images }: QueuedMessage,
  messages: readonly ChatMessage[],
): ChatMessage {
  const message = { ...createUserMessage(content, images), id }
  const isClear = isClearCommand(content)
  const place = isClear ? { earlier: [], replaced: messages } : { earlier: messages }
  recordSent(sessionId, message, place, { isOpening: messages.length === 0 })
  if (messages.length === 0) dispatchAppEvent(AppEvents.SESSION_CREATED)
  chatStore.setMessages(sessionId, isClear ? [] : [...messages, message])
  return message
}

/** Returns the session's snapshot if the session can take a prompt now. */
function findFree(sessionId: string): SessionSnapshot | undefined {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const isFree = getTurnStatus(snapshot) === 'idle' && isAgentReachable()
  return isFree ? snapshot : undefined
}

/** Called at the end of the turn, unless the user stopped it. */
type OnFinish = (error?: string) => void

function submit(sessionId: string, message: ChatMessage, onFinish: OnFinish) {
  const getCurrentSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  submitMessage(sessionId, message, { getCurrentSnapshot, onFinish }).catch((error) =>
    onFinish(getUserFacingErrorText(error)),
  )
}

/** Starts a turn with a message. Returns false if the session can't take one now. */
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
 * Starts a turn with the user's last message again. Returns false if the session can't take one
 * now, or if the last message is the agent's.
 */
export function repeatTurn(sessionId: string, onFinish: OnFinish): boolean {
  const { messages } = findFree(sessionId) ?? {}
  const message = messages && findUnanswered(messages)
  if (!message) return false
  // Makes the message count as new, so that the backend's copy is merged with it instead of added.
  chatStore.setMessages(sessionId, messages)
  submit(sessionId, message, onFinish)
  return true
}
