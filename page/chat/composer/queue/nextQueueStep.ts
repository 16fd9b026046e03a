import type { ChatQueueState, QueuedMessage } from '../../../core/queue/queueState'

interface Situation {
  /** The agent works. */
  isBusy: boolean
  /** The session takes messages. */
  isReady: boolean
  /** The message that the user is changing. */
  editedId?: string
}

/** The message that a queue sends now by itself, if any. */
export function nextQueueStep(
  { messages, paused, sendAfterStopId, inFlightIds }: ChatQueueState,
  { isBusy, isReady, editedId }: Situation,
): QueuedMessage | undefined {
  if (isBusy || !isReady || inFlightIds.size > 0) return undefined
  const awaited = messages.find(({ id }) => id === sendAfterStopId)
  const next = awaited ?? (paused ? undefined : messages[0])
  return next?.id === editedId ? undefined : next
}
