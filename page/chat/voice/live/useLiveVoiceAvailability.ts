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

/** The answer to the last question of any chat, so that buttons don't vanish while the next is open. */
let newest: LiveVoiceAvailability | undefined
const getOutdated = (): LiveVoiceAvailability | undefined =>
  newest && { ...newest, isOutdated: true }

/** Whether live voice can begin; undefined until the backend has answered once. */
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
      () => {},
    )
    return () => {
      isCurrent = false
      setAvailability(getOutdated)
    }
  }, [isWanted, sessionId, situation])
  return isWanted ? availability : undefined
}
