import { useEffect, useState } from 'react'
import { getLiveVoiceAvailability } from './liveVoiceCalls'
import type { LiveVoiceAvailability } from './liveVoiceTypes'

interface Question {
  isWanted: boolean
  /** Undefined for a chat that has no session yet. */
  sessionId?: string
  /** Other state that the answer depends on. The backend is asked again when it changes. */
  situation?: string
}

/** Last answer for any chat, shown until the next one arrives so that buttons don't disappear. */
let newest: LiveVoiceAvailability | undefined
const getOutdated = (): LiveVoiceAvailability | undefined =>
  newest && { ...newest, isOutdated: true }

/** Whether live voice can start; undefined until the backend has answered once. */
export function useLiveVoiceAvailability({ isWanted, sessionId, situation }: Question) {
  const [availability, setAvailability] = useState(getOutdated)
  useEffect(() => {
    if (!isWanted) return
    let isCurrent = true
    getLiveVoiceAvailability(sessionId).then(
      (answer) => {
        newest = answer
        if (isCurrent) setAvailability(answer)
      },
      () =>
        isCurrent && setAvailability(newest && { ...newest, isOutdated: true, hasFailed: true }),
    )
    return () => {
      isCurrent = false
      setAvailability(getOutdated)
    }
  }, [isWanted, sessionId, situation])
  return isWanted ? availability : undefined
}
