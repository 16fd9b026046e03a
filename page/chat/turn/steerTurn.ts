import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { createUserMessage } from '../../core/chat/messages'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { steerSession } from '../../core/session/promptRequests'
import { queueAgainIfLost } from './queueAgainIfLost'

/** Sends a message into the running turn. False when it has to wait for the next one. */
export async function steerTurn(sessionId: string, submission: ChatSubmission): Promise<boolean> {
  const text = submission.msg.trim()
  const getSnapshot = () => chatStoreReader.getSnapshot(sessionId)
  const runId = getSnapshot()?.activeRunId
  if (!text || text.startsWith('/') || !runId) return false

  const message = createUserMessage(submission.msg, submission.images)
  try {
    const { messageId } = await steerSession(sessionId, message, runId)
    const now = getSnapshot()
    // The agent may have read it, and even ended its turn, before it answered.
    if (now?.messages.some(({ id }) => id === messageId)) return true
    if (now?.activeRunId !== runId) return false
    const metadata = { ...message.metadata, steer: true as const }
    chatStore.addPendingLocalSteerMessage(sessionId, { ...message, id: messageId, metadata })
    queueAgainIfLost(sessionId, { runId, messageId, submission })
    return true
  } catch (error) {
    console.warn('Failed to steer ACP session:', error)
    return false
  }
}
