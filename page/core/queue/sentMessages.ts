import {
  type ChatMessage,
  getImageAttachments,
  getPlainText,
  type ImageAttachment,
} from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from './chatQueueStore'
import { forgetSent, requeue, send } from './queueChanges'
import type { QueuedMessage, SentMessage } from './queueState'

/** The conversation shows a picture once, however often a message holds it. */
const countPictures = (images: readonly ImageAttachment[]) =>
  new Set(images.map(({ data }) => data)).size

const isSame = (message: ChatMessage, { content, images }: QueuedMessage) =>
  message.role === 'user' &&
  getPlainText(message).trim() === content.trim() &&
  countPictures(getImageAttachments(message)) === countPictures(images)

export const countCopies = (messages: readonly ChatMessage[], queued: QueuedMessage) =>
  messages.filter((message) => isSame(message, queued)).length

/** The conversation holds the message, though this window was never told that it arrived. */
export const hasArrived = (messages: readonly ChatMessage[], queued: QueuedMessage) =>
  queued.earlierCopies !== undefined && countCopies(messages, queued) > queued.earlierCopies

interface Place {
  /** The conversation before it. */
  earlier: readonly ChatMessage[]
  /** What it takes the place of. */
  replaced?: readonly ChatMessage[]
}

/** Notes that a message goes out, so that it is kept until the agent has it. */
export function recordSent(sessionId: string, message: ChatMessage, place: Place): void {
  const { earlier, replaced = [] } = place
  const content = getPlainText(message)
  const images = getImageAttachments(message)
  const { id = crypto.randomUUID() } = message
  const queued = { id, content, images, timestamp: Date.now() }
  const isReplaced = (sent: SentMessage) => replaced.some((one) => one.id === sent.id)
  chatQueueStore.update(sessionId, (queue) =>
    send({ ...queued, earlierCopies: countCopies(earlier, queued) })(forgetSent(isReplaced)(queue)),
  )
}

/**
 * Takes a message that never reached the agent out of the conversation, and back into the queue.
 * False when the agent has it already.
 */
export function returnToQueue(
  sessionId: string,
  { id }: ChatMessage,
  changes: Partial<SentMessage> = { isHeldBack: true },
): boolean {
  const sent = chatQueueStore.getSnapshot(sessionId).sent.find((message) => message.id === id)
  if (!sent) return false
  // First, or it would count as lost for a moment.
  chatQueueStore.update(sessionId, requeue({ ...sent, ...changes }))
  const shown = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
  chatStore.setMessages(
    sessionId,
    shown.filter((message) => message.id !== id),
  )
  return true
}
