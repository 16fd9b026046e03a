/** A chat that is open in the window, on screen or not. */
export interface ActiveSession {
  sessionId: string
}

type ActiveSessions = readonly ActiveSession[]

const mostOpen = 10

/** Adds the session as the newest, at the end, and drops the oldest beyond `mostOpen`. */
export function addActiveSession(sessions: ActiveSessions, sessionId: string): ActiveSessions {
  if (sessions.at(-1)?.sessionId === sessionId) return sessions
  return [...removeActiveSession(sessions, sessionId), { sessionId }].slice(-mostOpen)
}

export const removeActiveSession = (sessions: ActiveSessions, id: string): ActiveSessions =>
  sessions.filter(({ sessionId }) => sessionId !== id)
