import { subscribeAcpReconnecting } from '../acp/connection'
import { chatStore } from '../chat/store'
import { sessionApi } from './sessionApi'

/**
 * Keeps a session as the backend has it, through every broken connection. Returns the function that
 * ends it.
 */
export function keepLoaded(sessionId: string): () => void {
  void sessionApi.loadSession(sessionId)
  return subscribeAcpReconnecting((isDown) => {
    // Nobody hears any more how the running turn goes on.
    if (isDown) chatStore.clearActivePromptAttempt(sessionId)
    else void sessionApi.restoreSession(sessionId)
  })
}
