import type { LiveVoice } from '../voice/live/liveVoiceTypes'
import { BaseChat } from './BaseChat'
import { useShownSessionId } from './useChatRoute'
import { useClosedChats } from './useClosedChats'
import { useForkedSessions } from './useForkedSessions'

/** A chat that is open in the window, on screen or not. */
export interface ActiveSession {
  sessionId: string
}

interface Props {
  activeSessions: readonly ActiveSession[]
  liveVoice?: LiveVoice
}

/** Keeps a screen for every open chat and shows the one in the route. */
export function ChatSessions({ activeSessions, liveVoice }: Props) {
  const shownId = useShownSessionId()
  useForkedSessions()
  const isOpen = activeSessions.some(({ sessionId }) => sessionId === shownId)
  const open: readonly ActiveSession[] =
    !shownId || isOpen ? activeSessions : [...activeSessions, { sessionId: shownId }]
  // In an order that stays, unlike that of `activeSessions`: moving a chat in the document reloads
  // the MCP apps in it, which are empty then.
  const sessions = open.toSorted((a, b) => (a.sessionId < b.sessionId ? -1 : 1))
  useClosedChats(sessions.map(({ sessionId }) => sessionId))
  if (sessions.length === 0) return null
  return (
    <div className="relative size-full">
      {sessions.map(({ sessionId }) => (
        <div
          key={sessionId}
          data-session-id={sessionId}
          hidden={sessionId !== shownId}
          className="absolute inset-0"
        >
          <BaseChat
            sessionId={sessionId}
            isActiveSession={sessionId === shownId}
            liveVoice={liveVoice}
          />
        </div>
      ))}
    </div>
  )
}
