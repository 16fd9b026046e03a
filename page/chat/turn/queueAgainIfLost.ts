import { isAcpReconnecting } from '../../core/acp/connection'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { type ChatMessage, ChatState, getPlainText } from '../../core/chat/messages'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { chatStoreReader, subscribeSession } from '../../core/chat/store'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { createQueuedMessage, putBack } from '../composer/queue/queueChanges'

interface Steer {
  runId: string
  messageId: string
  submission: ChatSubmission
}

/** While a conversation is being loaded it doesn't tell what is missing. */
const isComplete = ({ session, sessionLoadError, chatState }: SessionSnapshot) =>
  session && !sessionLoadError && chatState !== ChatState.LoadingConversation

/** A turn may end before the agent has read what was sent into it. */
export function queueAgainIfLost(sessionId: string, { runId, messageId, submission }: Steer) {
  // The agent may repeat it under another id.
  const isSteer = (message: ChatMessage) =>
    message.id === messageId ||
    (message.metadata.steer && getPlainText(message).trim() === submission.msg.trim())
  const stop = subscribeSession(sessionId, () => {
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    if (!snapshot || snapshot.activeRunId === runId) return
    if (isAcpReconnecting() || !isComplete(snapshot)) return
    stop()
    if (snapshot.messages.some(isSteer)) return
    chatQueueStore.update(sessionId, putBack(createQueuedMessage(submission)))
  })
}
