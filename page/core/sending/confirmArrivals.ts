import type { ChatMessage } from '../chat/chatMessage'
import { type Change, forgetSentId, remove, requeue, unsent } from '../queue/queueChanges'
import type { ChatQueueState, QueuedMessage } from '../queue/queueState'
import { countCopies, hasArrived } from '../queue/sentMessages'
import { findFate } from './findFate'
import { isFree, type Situation } from './situation'

/** Sets `copiesWhenQueued` of new messages, counting equal ones shown or queued before them. */
export function noteCopies(queue: ChatQueueState, { turn, messages }: Situation): ChatQueueState {
  // The number is unknown until the conversation is loaded, also after another window's turn.
  const isKnown = turn !== 'loading' && turn !== 'elsewhere'
  const isNew = (message: QueuedMessage) => message.copiesWhenQueued === undefined
  if (!isKnown || !queue.messages.some(isNew)) return queue
  const noted = queue.messages.map((message, index) => {
    const isEqual = ({ content }: QueuedMessage) => content.trim() === message.content.trim()
    const copiesAhead = queue.messages.slice(0, index).filter(isEqual).length
    const copiesWhenQueued = countCopies(messages, message) + copiesAhead
    return isNew(message) ? { ...message, copiesWhenQueued } : message
  })
  return { ...queue, messages: noted }
}

interface Outcome {
  queue: ChatQueueState
  /** Whether the conversation must be loaded again to find out more. */
  needsReload: boolean
}

/**
 * Finds out from the conversation which messages have arrived. Lost ones are queued again.
 * `isReloaded`: the conversation was just loaded from the backend.
 */
export function confirmArrivals(
  queue: ChatQueueState,
  situation: Situation,
  isReloaded: boolean,
): Outcome {
  const { messages } = situation
  const isIdle = isFree(situation)
  const changes: Change[] = []
  let isUnclear = false
  // Each lost message is put at the head of the queue, so going backwards keeps their order.
  for (const message of queue.sent.toReversed()) {
    const fate = findFate(message, { messages, isReloaded, isIdle })
    if (fate === 'arrived') changes.push(forgetSentId(message.id))
    // A steer certainly wasn't read by a turn that ended by itself. A stopped one may have read it.
    const isKnown = message.isSteer && !message.isHeldBack
    if (fate === 'lost') changes.push(requeue(isKnown ? { ...message, ...unsent } : message))
    isUnclear ||= fate === 'unclear'
  }
  const settled = changes.reduce((before, change) => change(before), queue)
  const left = dropArrived(settled, messages)
  return {
    queue: noteCopies(isReloaded && isIdle ? confirmAllUnsent(left) : left, situation),
    needsReload: isUnclear && isIdle,
  }
}

const dropArrived = (queue: ChatQueueState, conversation: readonly ChatMessage[]) =>
  queue.messages
    .filter((message) => !queue.inFlightIds.has(message.id) && hasArrived(conversation, message))
    .reduce((rest, { id }) => remove(id)(rest), queue)

/** Before such a message is sent, the conversation is loaded to see whether it has it already. */
export const mayHaveArrived = ({ earlierCopies }: QueuedMessage) => earlierCopies !== undefined

/** An idle agent has no messages besides those in the conversation that was just loaded from it. */
function confirmAllUnsent(queue: ChatQueueState): ChatQueueState {
  const isUnclear = (message: QueuedMessage) =>
    mayHaveArrived(message) && !queue.inFlightIds.has(message.id)
  if (!queue.messages.some(isUnclear)) return queue
  const messages = queue.messages.map((one) => (isUnclear(one) ? { ...one, ...unsent } : one))
  return { ...queue, messages }
}
