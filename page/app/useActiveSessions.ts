import { useLayoutEffect, useState } from 'react'
import {
  type ActiveSession,
  addActiveSession,
  removeActiveSession,
} from '../core/chat/activeSessions'
import { forgetCurrentChat } from '../core/chat/currentChat'
import { AppEvents, onAppEvent } from '../core/chat/events'
import { chatQueueStore } from '../core/queue/chatQueueStore'

/** The chats that are open in the window, as the rest of the page announces them. */
export function useActiveSessions(): readonly ActiveSession[] {
  const [sessions, setSessions] = useState<readonly ActiveSession[]>([])
  // Ahead of all other effects, since some of them open a chat as soon as the page is there.
  useLayoutEffect(() => {
    const stops = [
      onAppEvent(AppEvents.ADD_ACTIVE_SESSION, ({ sessionId }) =>
        setSessions((sessions) => addActiveSession(sessions, sessionId)),
      ),
      onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) => {
        setSessions((sessions) => removeActiveSession(sessions, sessionId))
        void chatQueueStore.deleteQueue(sessionId)
        forgetCurrentChat(sessionId)
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
  return sessions
}
