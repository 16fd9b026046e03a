/*
 * Binds one live voice controller to the window's React tree. Its store drives the rendering, and
 * effects stop the conversation when the route changes to an unsuitable one, the window is hidden
 * or another window starts its own. While a session is active, it is also published in
 * `spokenSession`.
 */
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useLocation } from 'react-router'
import { spokenSession } from '../../../core/chat/spokenSession'
import { useHostEvent } from '../../../core/hooks/useHostEvent'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { useStore } from '../../../core/store'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { microphoneSilent } from '../messages'
import { stopSpeechPlayback } from '../speechQueue'
import { usePreferredMic } from '../usePreferredMic'
import { createLiveVoice } from './createLiveVoice'
import { endLiveVoiceElsewhere } from './endLiveVoiceElsewhere'
import { isLiveVoiceActive, type LiveVoice } from './liveVoiceTypes'

/**
 * Routes that show live voice. It stops on all others, where users wouldn't notice that the
 * microphone is on.
 */
const routes = ['/', '/pair']

/** Live voice of the window. Only one component may use it. */
export function useLiveVoice(): LiveVoice {
  const getPreferredMic = usePreferredMic()
  const { formatMessage } = useIntl()
  const onSystemMute = useStableCallback(
    () => void showErrorToast({ msg: formatMessage(microphoneSilent) }),
  )
  // Created once, so the controller keeps the callbacks of the first render.
  const [liveVoice] = useState(() => createLiveVoice({ getPreferredMic, onSystemMute }))
  useEffect(() => liveVoice.open(), [liveVoice])
  const { liveVoiceSessionId, phase, muted } = useStore(liveVoice)
  const { start, stop, toggleMute } = liveVoice
  // Undefined after a failure, although `liveVoiceSessionId` is kept then. The effects below thus
  // clean up on an error as they do on a normal end.
  const activeSessionId = isLiveVoiceActive(phase) ? liveVoiceSessionId : undefined
  const { pathname } = useLocation()
  useEffect(() => {
    if (activeSessionId && !routes.includes(pathname)) stop()
  }, [activeSessionId, pathname, stop])
  useHostEvent('window-hidden', stop)
  useEffect(() => {
    spokenSession.set({ sessionId: activeSessionId })
    if (!activeSessionId) return
    // The microphone would pick up any other voice.
    stopSpeechPlayback()
    // The returned function runs as the effect's cleanup and gives up the lock when the session
    // ends or changes.
    return endLiveVoiceElsewhere(stop)
  }, [activeSessionId, stop])
  return { activeSessionId, liveVoiceSessionId, phase, muted, start, stop, toggleMute }
}
