import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { holdBack } from '../queue/queueChanges'
import { cancelSessionRequests } from './cancelSessionRequests'
import { cancelPrompt } from './promptRequests'

/** Ends the running turn. The session counts as idle at once, whenever the agent really stops. */
export function stop(sessionId: string): void {
  const { activePromptAttemptId, activeRunId } = chatStoreReader.getSnapshot(sessionId) ?? {}
  // First, or what the turn has not read yet would count as lost and go out again.
  chatQueueStore.update(sessionId, holdBack)
  if (activePromptAttemptId) chatStore.startPromptCancellation(sessionId, activePromptAttemptId)
  else chatStore.clearActivePromptAttempt(sessionId, 'cancelled')
  // A turn may have outlived the connection that its prompt went by.
  if (!activePromptAttemptId && !activeRunId) return
  cancelSessionRequests(sessionId)
  cancelPrompt(sessionId).catch((error) => console.warn('Failed to cancel ACP prompt:', error))
}
