import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { createUserMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { putFirst, send, setInFlight, unsent } from '../queue/queueChanges'
import type { QueuedMessage, SentMessage } from '../queue/queueState'
import { countCopies } from '../queue/sentMessages'
import { steerSession } from './promptRequests'

/** Sends a queued message into the running turn. Resolves to false if the turn doesn't take it. */
export async function steerTurn(sessionId: string, queued: QueuedMessage): Promise<boolean> {
  const getSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const { activeRunId: runId, messages = [] } = getSnapshot() ?? {}
  if (!runId) return false
  if (queued.unconfirmedRunId === runId) {
    // A second copy could be read too. The end of the turn shows whether one must be sent at all.
    chatQueueStore.update(sessionId, putFirst(queued))
    return true
  }
  const { paused } = chatQueueStore.getSnapshot(sessionId)
  const earlierCopies = countCopies(messages, queued)
  const sent = { ...queued, earlierCopies, isSteer: true }
  const message = createUserMessage(queued.content, queued.images)

  // Pauses the queue during the request.
  chatQueueStore.update(sessionId, (queue) => ({
    ...setInFlight(queued.id, true, { earlierCopies, unconfirmedRunId: runId })(queue),
    paused: true,
  }))
  function finish(id: string, changes: Partial<SentMessage> = {}) {
    const note = send({ ...sent, ...changes, id }, queued.id)
    chatQueueStore.update(sessionId, (queue) => note(setInFlight(queued.id, false)(queue)))
    return true
  }
  function leaveQueued(changes: Partial<QueuedMessage> = {}) {
    chatQueueStore.update(sessionId, (queue) => ({
      ...setInFlight(queued.id, false, changes)(queue),
      paused,
    }))
    return false
  }
  try {
    const { messageId } = await steerSession(sessionId, message, runId)
    const now = getSnapshot()
    // The agent may have read the message, and even ended its turn, before the response arrived.
    const isRead = now?.messages.some(({ id }) => id === messageId)
    if (!isRead && now?.activeRunId !== runId) {
      // The user has stopped a turn that had outlived its connection. The agent may still read the
      // message, so the message waits for the user instead of being sent again.
      const isStopped = now?.stopReason === 'cancelled'
      return isStopped ? finish(messageId, { isHeldBack: true }) : leaveQueued()
    }
    const metadata = { ...message.metadata, steer: true as const }
    if (!isRead)
      chatStore.addPendingLocalSteerMessage(sessionId, { ...message, id: messageId, metadata })
    return finish(messageId)
  } catch (error) {
    console.warn('Failed to steer ACP session:', error)
    return leaveQueued(error instanceof RequestError ? unsent : {})
  }
}
