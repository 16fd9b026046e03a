import { subscribeAcpReconnecting } from '../acp/connection'
import { chatStore } from '../chat/store'
import { sessionApi } from './sessionApi'

/**
 * Loads a session, and loads it again after every lost connection, until the returned function is
 * called.
 */
export function keepLoaded(sessionId: string): () => void {
  void sessionApi.loadSession(sessionId)
  return subscribeAcpReconnecting((isDown) => {
    // Without a connection, updates of the running turn can't arrive.
    if (isDown) chatStore.clearActivePromptAttempt(sessionId)
    else void sessionApi.restoreSession(sessionId)
  })
}
