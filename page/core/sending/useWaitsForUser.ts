import { cutOffTurns } from '../chat/cutOffTurns'
import { useSessionPart } from '../chat/useSessionPart'
import { useStore } from '../store'
import { readSituation, waitsForUser } from './situation'

/** Whether a chat's queue waits for the user although it isn't paused, such as after an error. */
export function useWaitsForUser(sessionId: string | null): boolean {
  useStore(cutOffTurns)
  return useSessionPart(
    sessionId ?? '',
    () => sessionId !== null && waitsForUser(readSituation(sessionId)),
  )
}
