/*
 * Reduces the state of a chat to loading, streaming, error or idle and dispatches it with the
 * message count as a window-wide event, once on mount and again when one of the values changes.
 */
import { useEffect } from 'react'
import { AppEvents, dispatchAppEvent, type StreamState } from '../../core/chat/events'
import { ChatState, isAgentWorking } from '../../core/chat/messages'
import { useSessionPart } from '../../core/chat/useSessionPart'

function toStreamState(chatState: ChatState, loadError?: string): StreamState {
  if (chatState === ChatState.LoadingConversation) return 'loading'
  // Comes before the error check, so a load error isn't reported while the agent works.
  if (isAgentWorking(chatState)) return 'streaming'
  return loadError ? 'error' : 'idle'
}

/** Tells the lists of the window how the session is getting on. */
export function useStatusBroadcast(sessionId: string, chatState: ChatState, loadError?: string) {
  const messageCount = useSessionPart(sessionId, (snapshot) => snapshot?.messages.length ?? 0)
  const streamState = toStreamState(chatState, loadError)
  // Text streamed into an existing message changes neither the count nor the state, so it causes
  // no event.
  useEffect(() => {
    dispatchAppEvent(AppEvents.SESSION_STATUS_UPDATE, { sessionId, streamState, messageCount })
  }, [sessionId, streamState, messageCount])
}
