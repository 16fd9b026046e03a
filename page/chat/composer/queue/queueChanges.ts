import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import type { ChatQueueState, QueuedMessage } from '../../../core/queue/queueState'

/** What happens to a queue. None of these changes the queue it is given. */
type Change = (queue: ChatQueueState) => ChatQueueState

const randomLetters = () => Math.random().toString(36).slice(2, 11)

export const createQueuedMessage = ({ msg, images }: ChatSubmission): QueuedMessage => {
  const timestamp = Date.now()
  return { id: `${timestamp}${randomLetters()}`, content: msg, timestamp, images }
}

export const resume: Change = (queue) =>
  queue.paused || queue.interruption !== null
    ? { ...queue, paused: false, interruption: null }
    : queue

/** The first message after a while starts afresh, however the last queue has ended. */
export const append =
  (message: QueuedMessage): Change =>
  (queue) => {
    const messages = [...queue.messages, message]
    return { ...(queue.messages.length === 0 ? resume(queue) : queue), messages }
  }

/** For a message that was sent, but has got lost. */
export const putBack =
  (message: QueuedMessage): Change =>
  (queue) => ({ ...queue, messages: [message, ...queue.messages] })

/** The message goes out as soon as the agent has stopped. The others wait for the user. */
export const sendAfterStop =
  (message: QueuedMessage, interruption: string | null = null): Change =>
  (queue) => ({
    ...queue,
    messages: [message, ...queue.messages.filter(({ id }) => id !== message.id)],
    paused: true,
    interruption,
    sendAfterStopId: message.id,
  })

export const remove =
  (id: string): Change =>
  (queue) => {
    const messages = queue.messages.filter((message) => message.id !== id)
    if (messages.length === queue.messages.length) return queue
    const sendAfterStopId = queue.sendAfterStopId === id ? null : queue.sendAfterStopId
    return { ...queue, messages, sendAfterStopId }
  }

export const clear: Change = (queue) => ({ ...resume(queue), messages: [], sendAfterStopId: null })

export const reorder =
  (messages: readonly QueuedMessage[]): Change =>
  (queue) => ({ ...queue, messages })

/** A message with nothing left in it leaves the queue. */
export const edit =
  (id: string, content: string): Change =>
  (queue) => {
    const edited = queue.messages.find((message) => message.id === id)
    if (!edited || edited.content === content) return queue
    if (!content.trim() && edited.images.length === 0) return remove(id)(queue)
    const messages = queue.messages.map((message) =>
      message === edited ? { ...message, content } : message,
    )
    return { ...queue, messages }
  }

export const setInFlight =
  (id: string, isInFlight: boolean): Change =>
  (queue) => {
    const inFlightIds = new Set(queue.inFlightIds)
    if (isInFlight) inFlightIds.add(id)
    else inFlightIds.delete(id)
    return { ...queue, inFlightIds }
  }

/** For a message that has gone out. After one that was sent out of turn the others wait. */
export const takeOut =
  (id: string): Change =>
  (queue) => {
    const rest = remove(id)(queue)
    if (rest.messages.length === 0) return clear(rest)
    return queue.sendAfterStopId === id ? { ...rest, paused: true, interruption: null } : rest
  }

/** The session refused a message, so it stays until the user decides. */
export const keepRefused: Change = (queue) => ({
  ...queue,
  paused: true,
  interruption: null,
  sendAfterStopId: null,
})
