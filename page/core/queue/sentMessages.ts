import {
  type ChatMessage,
  getImageAttachments,
  getPlainText,
  type ImageAttachment,
} from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from './chatQueueStore'
import { forgetSent, requeue, send } from './queueChanges'
import type { QueuedMessage, SentMessage } from './queueState'

/** Counts equal images once, because the conversation shows them once. */
const countPictures = (images: readonly ImageAttachment[]) =>
  new Set(images.map(({ data }) => data)).size

const isSame = (message: ChatMessage, { content, images }: QueuedMessage) =>
  message.role === 'user' &&
  getPlainText(message).trim() === content.trim() &&
  countPictures(getImageAttachments(message)) === countPictures(images)

export const countCopies = (messages: readonly ChatMessage[], queued: QueuedMessage) =>
  messages.filter((message) => isSame(message, queued)).length

/** Whether the conversation shows that a message arrived, though its confirmation got lost. */
export function hasArrived(messages: readonly ChatMessage[], queued: QueuedMessage): boolean {
  const { earlierCopies, timestamp } = queued
  if (earlierCopies === undefined) return false
  if (earlierCopies !== null) return countCopies(messages, queued) > earlierCopies
  const queuedAt = Math.floor(timestamp / 1000)
  return messages.some((message) => message.created >= queuedAt && isSame(message, queued))
}

interface Place {
  /** The conversation before the message. */
  earlier: readonly ChatMessage[]
  /** Messages that it replaces. */
  replaced?: readonly ChatMessage[]
}

/** Keeps a copy of a message that is being sent, until the agent has it. */
export function recordSent(
  sessionId: string,
  message: ChatMessage,
  { earlier, replaced = [] }: Place,
  changes: Partial<SentMessage> = {},
): void {
  const content = getPlainText(message)
  const images = getImageAttachments(message)
  const { id = crypto.randomUUID() } = message
  const queued = { id, content, images, timestamp: Date.now() }
  const isReplaced = (sent: SentMessage) => replaced.some((one) => one.id === sent.id)
  chatQueueStore.update(sessionId, (queue) =>
    send({ ...queued, earlierCopies: countCopies(earlier, queued), ...changes })(
      forgetSent(isReplaced)(queue),
    ),
  )
}

/**
 * Moves a message that never reached the agent from the conversation back into the queue. False
 * when the agent already has it. By default the message was stopped before it was sent.
 */
export function returnToQueue(
  sessionId: string,
  { id }: ChatMessage,
  changes: Partial<SentMessage> = { isHeldBack: true, earlierCopies: undefined },
): boolean {
  const sent = chatQueueStore.getSnapshot(sessionId).sent.find((message) => message.id === id)
  if (!sent) return false
  // The queue first: a sent message that is missing from the conversation would count as lost.
  chatQueueStore.update(sessionId, requeue({ ...sent, ...changes }))
  const shown = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
  chatStore.setMessages(
    sessionId,
    shown.filter((message) => message.id !== id),
  )
  return true
}
