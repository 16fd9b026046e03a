import type { QueuedMessage } from '../../../core/queue/queueState'

/** Puts a message in the place that another one has, if both are still there. */
export function moveMessage(
  messages: readonly QueuedMessage[],
  id: string,
  targetId: string,
): readonly QueuedMessage[] {
  const from = messages.findIndex((message) => message.id === id)
  const to = messages.findIndex((message) => message.id === targetId)
  const moved = messages[from]
  if (!moved || to < 0 || from === to) return messages
  return messages.toSpliced(from, 1).toSpliced(to, 0, moved)
}
