import { useLayoutEffect, useState } from 'react'
import { AppEvents, onAppEvent } from '../core/appEvents'
import {
  type ActiveSession,
  addActiveSession,
  removeActiveSession,
} from '../core/chat/activeSessions'
import { forgetCurrentChat } from '../core/chat/currentChat'
import { chatQueueStore } from '../core/queue/chatQueueStore'

/** The chats that are open in the window, collected from the page's events. */
export function useActiveSessions(): readonly ActiveSession[] {
  const [sessions, setSessions] = useState<readonly ActiveSession[]>([])
  // A layout effect runs before all plain effects, some of which open a chat at once.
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
