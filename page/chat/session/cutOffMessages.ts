import type { ChatSubmission } from '../../core/chat/chatSubmission'
import {
  type ChatMessage,
  getImageAttachments,
  getMessageImages,
  getPlainText,
} from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { isStopped } from '../background/unasked/stoppedSessions'
import { createQueuedMessage, keepRefused, putBack } from '../composer/queue/queueChanges'

interface CutOff {
  message: ChatMessage
  /** How often the conversation held it, as people say the same thing twice. */
  count: number
}

/** By session: what was on its way when the connection broke. */
const cutOff = new Map<string, CutOff>()

const isSame = (message: ChatMessage, other: ChatMessage) =>
  message.role === other.role &&
  getPlainText(message).trim() === getPlainText(other).trim() &&
  getMessageImages(message).length === getMessageImages(other).length

const countSame = (messages: readonly ChatMessage[], message: ChatMessage) =>
  messages.filter((other) => isSame(message, other)).length

/** To be called before the running turn is given up. */
export function keepCutOffMessage(sessionId: string): void {
  const { activePromptAttemptId, messages = [] } = chatStoreReader.getSnapshot(sessionId) ?? {}
  const message = messages.at(-1)
  if (!activePromptAttemptId || message?.role !== 'user') return
  if (message.content.every(({ type }) => type === 'toolResponse')) return
  cutOff.set(sessionId, { message, count: countSame(messages, message) })
}

/**
 * Sends the kept message anew when the reloaded conversation lacks it. It is kept for as long as
 * the session refuses it.
 */
export function sendLostMessage(
  sessionId: string,
  submit: (submission: ChatSubmission) => boolean,
): void {
  const kept = cutOff.get(sessionId)
  if (!kept) return
  const { message, count } = kept
  const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
  const submission = { msg: getPlainText(message), images: getImageAttachments(message) }
  const isLost = countSame(messages, message) < count
  if (isLost && isStopped(sessionId)) keepForUser(sessionId, submission)
  else if (isLost && !submit(submission)) return
  cutOff.delete(sessionId)
}

/** The user has stopped it, but may still want the words. */
function keepForUser(sessionId: string, submission: ChatSubmission) {
  const message = createQueuedMessage(submission)
  chatQueueStore.update(sessionId, (queue) => keepRefused(putBack(message)(queue)))
}
