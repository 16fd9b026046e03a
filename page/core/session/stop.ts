import { chatStore, chatStoreReader } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { holdBack } from '../queue/queueChanges'
import { cancelSessionRequests } from './cancelSessionRequests'
import { cancelPrompt } from './promptRequests'

/** Stops the running turn. The chat looks idle at once, even if the agent takes longer to stop. */
export function stop(sessionId: string): void {
  const { activePromptAttemptId, activeRunId } = chatStoreReader.getSnapshot(sessionId) ?? {}
  // A turn that has outlived its connection has a run id, but no prompt attempt.
  const isRunning = !!activePromptAttemptId || !!activeRunId
  // Before the turn ends: messages that it hasn't read would count as lost and be sent again.
  if (isRunning) chatQueueStore.update(sessionId, holdBack)
  if (activePromptAttemptId) chatStore.startPromptCancellation(sessionId, activePromptAttemptId)
  else chatStore.clearActivePromptAttempt(sessionId, 'cancelled')
  // A question may have arrived after an earlier stop, and would block the chat.
  cancelSessionRequests(sessionId)
  if (!isRunning) return
  cancelPrompt(sessionId).catch((error) => console.warn('Failed to cancel ACP prompt:', error))
}
