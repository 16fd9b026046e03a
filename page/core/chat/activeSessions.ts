import type { ChatSubmission } from './chatSubmission'

/** A chat that is open in the window, on screen or not. */
export interface ActiveSession {
  sessionId: string
  /** Waits to be the chat's first message. */
  initialMessage?: ChatSubmission
  /** That message goes into the text box only. */
  noAutoSubmit?: boolean
}

type ActiveSessions = readonly ActiveSession[]

const mostOpen = 10

/** The newest stands last. A chat that is open already keeps what waits for it. */
export function addActiveSession(sessions: ActiveSessions, added: ActiveSession): ActiveSessions {
  const known = sessions.find(({ sessionId }) => sessionId === added.sessionId)
  if (known && known === sessions.at(-1)) return sessions
  return [...sessions.filter((session) => session !== known), known ?? added].slice(-mostOpen)
}

export const clearInitialMessage = (sessions: ActiveSessions, id: string): ActiveSessions =>
  sessions.map((session) =>
    session.sessionId === id ? { ...session, initialMessage: undefined } : session,
  )

export const removeActiveSession = (sessions: ActiveSessions, id: string): ActiveSessions =>
  sessions.filter(({ sessionId }) => sessionId !== id)
