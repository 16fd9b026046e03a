import { useLayoutEffect, useState } from 'react'
import { isEditingMessage } from '../chat/messages/user/isEditingMessage'
import type { ActiveSession } from '../chat/session/ChatSessions'
import { AppEvents, onAppEvent } from '../core/appEvents'
import { forgetCurrentChat } from '../core/chat/currentChat'

type ActiveSessions = readonly ActiveSession[]

const mostOpen = 10

/**
 * Adds the session as the newest, at the end, and drops the oldest beyond `mostOpen`, except those
 * in which the user is editing a message: that text would be lost.
 */
export function addActiveSession(sessions: ActiveSessions, sessionId: string): ActiveSessions {
  if (sessions.at(-1)?.sessionId === sessionId) return sessions
  const others = removeActiveSession(sessions, sessionId)
  const dropped = others
    .filter((other) => !isEditingMessage(other.sessionId))
    .slice(0, Math.max(0, others.length + 1 - mostOpen))
  return [...others.filter((other) => !dropped.includes(other)), { sessionId }]
}

const removeActiveSession = (sessions: ActiveSessions, id: string): ActiveSessions =>
  sessions.filter(({ sessionId }) => sessionId !== id)

/** The chats that are open in the window, collected from the page's events. */
export function useActiveSessions(): ActiveSessions {
  const [sessions, setSessions] = useState<ActiveSessions>([])
  // A layout effect runs before all plain effects, some of which open a chat at once.
  useLayoutEffect(() => {
    const stops = [
      onAppEvent(AppEvents.ADD_ACTIVE_SESSION, ({ sessionId }) =>
        setSessions((sessions) => addActiveSession(sessions, sessionId)),
      ),
      onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) => {
        setSessions((sessions) => removeActiveSession(sessions, sessionId))
        forgetCurrentChat(sessionId)
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
  return sessions
}
