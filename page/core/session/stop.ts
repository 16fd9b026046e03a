import { ChatState } from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { cancelSessionRequests } from './cancelSessionRequests'
import { cancelPrompt } from './promptRequests'

/** Ends the running turn. The session counts as idle at once, whenever the agent really stops. */
export function stop(sessionId: string): void {
  const attemptId = chatStoreReader.getSnapshot(sessionId)?.activePromptAttemptId
  if (!attemptId) {
    chatStore.setChatState(sessionId, ChatState.Idle)
    return
  }
  chatStore.startPromptCancellation(sessionId, attemptId)
  cancelSessionRequests(sessionId)
  cancelPrompt(sessionId).catch((error) => console.warn('Failed to cancel ACP prompt:', error))
}
