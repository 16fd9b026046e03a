import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { createUserMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { putFirst, send, setInFlight } from '../queue/queueChanges'
import type { QueuedMessage, SentMessage } from '../queue/queueState'
import { countCopies } from '../queue/sentMessages'
import { steerSession } from './promptRequests'

/** Runs that may have taken a message, though the response was lost with the connection. By message id. */
const unconfirmedRuns = new Map<string, string>()

/** Sends a queued message into the running turn. Resolves to false if the turn doesn't take it. */
export async function steerTurn(sessionId: string, queued: QueuedMessage): Promise<boolean> {
  const getSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const { activeRunId: runId, messages = [] } = getSnapshot() ?? {}
  if (!runId) return false
  if (unconfirmedRuns.get(queued.id) === runId) {
    // A second copy could be read too. The end of the turn shows whether one must be sent at all.
    chatQueueStore.update(sessionId, putFirst(queued))
    return true
  }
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
  const finish = (isTaken: boolean, id = queued.id, changes: Partial<SentMessage> = {}) => {
    chatQueueStore.update(sessionId, (queue) => {
      const rest = setInFlight(queued.id, false)(queue)
      return isTaken ? send({ ...sent, ...changes, id }, queued.id)(rest) : { ...rest, paused }
    })
    return isTaken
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
      return isStopped ? finish(true, messageId, { isHeldBack: true }) : finish(false)
    }
    const metadata = { ...message.metadata, steer: true as const }
    if (!isRead)
      chatStore.addPendingLocalSteerMessage(sessionId, { ...message, id: messageId, metadata })
    return finish(true, messageId)
  } catch (error) {
    console.warn('Failed to steer ACP session:', error)
    if (!(error instanceof RequestError)) unconfirmedRuns.set(queued.id, runId)
    return finish(false)
  }
}
