import { useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { spokenSession } from '../../../core/chat/spokenSession'
import { useStore } from '../../../core/store'
import { createLiveVoice } from './createLiveVoice'
import { isLiveVoiceActive, type LiveVoice } from './liveVoice'

/** The screens that show it. On the others nobody would know that the microphone is on. */
const routes = ['/', '/pair']

/** The live voice of a window, which has one of them. */
export function useLiveVoice(): LiveVoice {
  const [liveVoice] = useState(createLiveVoice)
  useEffect(() => liveVoice.open(), [liveVoice])
  const { liveVoiceSessionId, phase, muted } = useStore(liveVoice)
  const { start, stop, toggleMute } = liveVoice
  const activeSessionId = isLiveVoiceActive(phase) ? liveVoiceSessionId : undefined
  const { pathname } = useLocation()
  useEffect(() => {
    if (activeSessionId && !routes.includes(pathname)) stop()
  }, [activeSessionId, pathname, stop])
  useEffect(() => spokenSession.set({ sessionId: activeSessionId }), [activeSessionId])
  return { activeSessionId, liveVoiceSessionId, phase, muted, start, stop, toggleMute }
}
