import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { holdBack } from '../queue/queueChanges'
import { cancelSessionRequests } from './cancelSessionRequests'
import { cancelPrompt } from './promptRequests'

/** Ends the running turn. The session counts as idle at once, whenever the agent really stops. */
export function stop(sessionId: string): void {
  const { activePromptAttemptId, activeRunId } = chatStoreReader.getSnapshot(sessionId) ?? {}
  // A turn may have outlived the connection that its prompt went by.
  const isRunning = !!activePromptAttemptId || !!activeRunId
  // First, or what the turn has not read yet would count as lost and go out again.
  if (isRunning) chatQueueStore.update(sessionId, holdBack)
  if (activePromptAttemptId) chatStore.startPromptCancellation(sessionId, activePromptAttemptId)
  else chatStore.clearActivePromptAttempt(sessionId, 'cancelled')
  if (!isRunning) return
  cancelSessionRequests(sessionId)
  cancelPrompt(sessionId).catch((error) => console.warn('Failed to cancel ACP prompt:', error))
}
