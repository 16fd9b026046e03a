import { useEffect, useState } from 'react'
import { useStore } from '../../../core/store'
import { createLiveVoice } from './createLiveVoice'
import { isLiveVoiceActive, type LiveVoice } from './liveVoice'

/** The live voice of a window, which has one of them. */
export function useLiveVoice(): LiveVoice {
  const [liveVoice] = useState(createLiveVoice)
  useEffect(() => liveVoice.open(), [liveVoice])
  const { liveVoiceSessionId, phase, muted } = useStore(liveVoice)
  const { start, stop, toggleMute } = liveVoice
  const activeSessionId = isLiveVoiceActive(phase) ? liveVoiceSessionId : undefined
  return { activeSessionId, liveVoiceSessionId, phase, muted, start, stop, toggleMute }
}
