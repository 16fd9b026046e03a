import { createUserMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { send, setInFlight } from '../queue/queueChanges'
import type { QueuedMessage } from '../queue/queueState'
import { countCopies } from '../queue/sentMessages'
import { steerSession } from './promptRequests'

/** Sends a queued message into the running turn. Resolves to false if the turn doesn't take it. */
export async function steerTurn(sessionId: string, queued: QueuedMessage): Promise<boolean> {
  const getSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const { activeRunId: runId, messages = [] } = getSnapshot() ?? {}
  if (!runId) return false
  const { paused } = chatQueueStore.getSnapshot(sessionId)
  const sent = { ...queued, earlierCopies: countCopies(messages, queued), isSteer: true }
  const message = createUserMessage(queued.content, queued.images)

  // Pauses the queue during the request. If the response gets lost, `earlierCopies` helps to find
  // out whether the message arrived.
  chatQueueStore.update(sessionId, (queue) => ({
    ...setInFlight(queued.id, true)(queue),
    messages: queue.messages.map((one) =>
      one.id === queued.id ? { ...one, earlierCopies: sent.earlierCopies } : one,
    ),
    paused: true,
  }))
  const finish = (isTaken: boolean, id = queued.id) => {
    chatQueueStore.update(sessionId, (queue) => {
      const rest = setInFlight(queued.id, false)(queue)
      return isTaken ? send({ ...sent, id }, queued.id)(rest) : { ...rest, paused }
    })
    return isTaken
  }
  try {
    const { messageId } = await steerSession(sessionId, message, runId)
    const now = getSnapshot()
    // The agent may have read the message, and even ended its turn, before the response arrived.
    const isRead = now?.messages.some(({ id }) => id === messageId)
    if (!isRead && now?.activeRunId !== runId) return finish(false)
    const metadata = { ...message.metadata, steer: true as const }
    if (!isRead)
      chatStore.addPendingLocalSteerMessage(sessionId, { ...message, id: messageId, metadata })
    return finish(true, messageId)
  } catch (error) {
    console.warn('Failed to steer ACP session:', error)
    return finish(false)
  }
}
