import type { QueuedMessage } from '../../../core/queue/queueState'

/** Moves a message to the position of another one, if both are still queued. */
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
