import { useEffect, useState } from 'react'
import type { LiveVoiceAvailability } from './liveVoice'
import { getLiveVoiceAvailability } from './liveVoiceCalls'

interface Question {
  isWanted: boolean
  /** None for a chat that is still to be opened. */
  sessionId?: string
  /** Whatever else the answer may depend on: a change asks again. */
  situation?: string
}

/** Whether live voice can begin; undefined until the backend has answered. */
export function useLiveVoiceAvailability({ isWanted, sessionId, situation }: Question) {
  const [availability, setAvailability] = useState<LiveVoiceAvailability>()
  useEffect(() => {
    if (!isWanted) return
    let isCurrent = true
    getLiveVoiceAvailability(sessionId).then(
      (answer) => isCurrent && setAvailability(answer),
      () => {},
    )
    return () => {
      isCurrent = false
      setAvailability(undefined)
    }
  }, [isWanted, sessionId, situation])
  return availability
}
