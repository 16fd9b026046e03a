import {
  type ChatMessage,
  getImageAttachments,
  getPlainText,
  type ImageAttachment,
} from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from './chatQueueStore'
import { forgetSent, putBack, send } from './queueChanges'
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

interface Conversation {
  messages: readonly ChatMessage[]
  /** It has just come from the backend, without anything that only this window has added. */
  isReloaded: boolean
  /** No turn runs that may still take something up. */
  isIdle: boolean
}

/**
 * What the conversation tells of a message that has gone out. `open`: only this window shows it so
 * far. `unclear`: the conversation must be loaded again to tell.
 */
export function findFate(
  sent: SentMessage,
  { messages, isReloaded, isIdle }: Conversation,
): 'open' | 'unclear' | 'arrived' | 'lost' {
  if (sent.isSteer && !isIdle) return 'open'
  const isShown = messages.findLast(({ id }) => id === sent.id) !== undefined
  // The backend gives a prompt another id than the window does, but a steer the same.
  if (isShown && !isReloaded && !sent.isSteer) return 'open'
  if (isShown || hasArrived(messages, sent)) return 'arrived'
  if (!isReloaded && !sent.isSteer) return 'unclear'
  return 'lost'
}

interface Place {
  /** The conversation before it. */
  earlier: readonly ChatMessage[]
  /** What it takes the place of. */
  replaced?: readonly ChatMessage[]
}

/** Keeps a message that goes out until the agent has it. */
export function keepSent(sessionId: string, message: ChatMessage, place: Place): void {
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

/** For a message that the agent has, or that the user no longer wants. */
export const releaseSent = (sessionId: string, { id }: ChatMessage) =>
  chatQueueStore.update(
    sessionId,
    forgetSent((sent) => sent.id === id),
  )

/**
 * For one that was stopped before it went out: the user may still want the words. False when the
 * agent has it already.
 */
export function takeBack(
  sessionId: string,
  { id }: ChatMessage,
  changes: Partial<SentMessage> = { isHeldBack: true },
): boolean {
  const sent = chatQueueStore.getSnapshot(sessionId).sent.find((message) => message.id === id)
  if (!sent) return false
  const shown = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
  chatStore.setMessages(
    sessionId,
    shown.filter((message) => message.id !== id),
  )
  chatQueueStore.update(sessionId, putBack({ ...sent, ...changes }))
  return true
}
