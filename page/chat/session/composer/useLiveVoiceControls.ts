/*
 * Turns the window's single live voice into controls for the composer of one chat. Availability is
 * asked for only while the chat is active, loaded and connected and no other session has the
 * voice. A start wished for by the route waits for that answer and is then forgotten.
 */
import { useEffect, useState } from 'react'
import { useStableCallback } from '../../../core/useStableCallback'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import {
  getLiveVoiceAvailability,
  type LiveVoice,
  type LiveVoiceAvailability,
  type LiveVoiceControls,
} from '../../voice/liveVoice'
import { useChatRoute } from '../useChatRoute'

interface Chat {
  sessionId: string
  isActive: boolean
  isLoaded: boolean
  isReconnecting: boolean
  /** A turn runs, for which the agent may refuse to speak. */
  isBusy: boolean
}

const greeting = 'Hello! What can I help you with?'

/** Asks again whenever something has changed that the answer may depend on. */
function useAvailability(chat: Chat, liveVoice: LiveVoice | undefined, isElsewhere: boolean) {
  const [availability, setAvailability] = useState<LiveVoiceAvailability>()
  const { sessionId, isActive, isLoaded, isReconnecting, isBusy } = chat
  const isWanted = liveVoice && isActive && isLoaded && !isReconnecting && !isElsewhere
  const phase = liveVoice?.phase

  useEffect(() => {
    // Drops the previous answer at once, so that it doesn't stand for another session or phase
    // while the new one is awaited.
    setAvailability(undefined)
    if (!isWanted) return
    let isCurrent = true
    // A failed request leaves the availability undefined, the same as one still under way.
    getLiveVoiceAvailability(sessionId).then(
      (answer) => isCurrent && setAvailability(answer),
      () => {},
    )
    return () => {
      // Answers may arrive out of order. One that belongs to an earlier run of the effect is
      // ignored.
      isCurrent = false
    }
  }, [sessionId, isWanted, isBusy, phase])
  // `isBusy` and `phase` aren't read in the effect; they are dependencies only to make it ask
  // again.
  return availability
}

/** Live voice for the composer of a chat; none while the window has none. */
export function useLiveVoiceControls(
  chat: Chat,
  liveVoice: LiveVoice | undefined,
): LiveVoiceControls | undefined {
  const { sessionId, isActive } = chat
  const setView = useNavigation()
  const otherSession =
    liveVoice?.activeSessionId === sessionId ? undefined : liveVoice?.activeSessionId
  const availability = useAvailability(chat, liveVoice, otherSession !== undefined)

  const start = useStableCallback((commentary?: string) => {
    // While another session has the voice, starting leads the user to that session instead.
    if (otherSession) setView('pair', { resumeSessionId: otherSession })
    else liveVoice?.start(sessionId, commentary)
  })

  const { startLiveVoice, forget } = useChatRoute(sessionId)
  useEffect(() => {
    if (!startLiveVoice || !isActive || !availability) return
    if (availability.status === 'ready') start(greeting)
    // Also done when the answer isn't 'ready', so that the voice doesn't start by surprise later
    // on.
    forget(['startLiveVoice'])
  }, [startLiveVoice, isActive, availability, start, forget])

  if (!liveVoice) return undefined
  const isOwn = liveVoice.liveVoiceSessionId === sessionId
  return {
    availability,
    phase: isOwn ? liveVoice.phase : 'idle',
    muted: isOwn && liveVoice.muted,
    activeInAnotherSession: otherSession !== undefined,
    start,
    stop: liveVoice.stop,
    toggleMute: liveVoice.toggleMute,
  }
}
