/*
 * Narrows the window's live voice to what one chat may show and do. Availability is asked for only
 * while the chat could start a conversation, and a start requested through the route waits for
 * that answer.
 */
import { useEffect } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { useChatRoute } from '../../session/useChatRoute'
import type { LiveVoice, LiveVoiceControls } from './liveVoiceTypes'
import { useLiveVoiceAvailability } from './useLiveVoiceAvailability'

interface Chat {
  sessionId: string
  isActive: boolean
  isLoaded: boolean
  isReconnecting: boolean
  /** Whether a turn is running. The agent may refuse live voice meanwhile. */
  isBusy: boolean
}

const greeting = 'Hello! What can I help you with?'

/** Live voice controls for a chat's composer. Undefined in windows without live voice. */
export function useLiveVoiceControls(
  chat: Chat,
  liveVoice: LiveVoice | undefined,
): LiveVoiceControls | undefined {
  const { sessionId, isActive, isLoaded, isReconnecting, isBusy } = chat
  const setView = useNavigation()
  // Undefined both when nothing is active and when this chat itself is the active one.
  const otherSession =
    liveVoice?.activeSessionId === sessionId ? undefined : liveVoice?.activeSessionId
  // `situation` is a string such as "false idle". A turn that begins or ends, or a new phase,
  // changes it and so triggers another check.
  const availability = useLiveVoiceAvailability({
    isWanted: !!liveVoice && isActive && isLoaded && !isReconnecting && !otherSession,
    sessionId,
    situation: `${isBusy} ${liveVoice?.phase}`,
  })

  // While another session is being spoken with, this opens that session instead of starting a
  // second conversation.
  const start = useStableCallback((commentary?: string) => {
    if (otherSession) setView('pair', { resumeSessionId: otherSession })
    else liveVoice?.start(sessionId, commentary)
  })

  const { startLiveVoice, forget } = useChatRoute(sessionId)
  useEffect(() => {
    if (!startLiveVoice || !isActive || !availability) return
    const { status, isOutdated, hasFailed } = availability
    // An outdated answer is about to be replaced, so the request stays pending. After a failure no
    // answer is coming, and the request is dropped without a start.
    if (isOutdated && !hasFailed) return
    if (status === 'ready' && !isOutdated) start(greeting)
    // Also after a failure, or the microphone would go on later, when nobody expects it.
    forget(['startLiveVoice'])
  }, [startLiveVoice, isActive, availability, start, forget])

  if (!liveVoice) return undefined
  // Uses the id that survives a failure, so the `error` phase shows in this chat while others stay
  // `idle`.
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
