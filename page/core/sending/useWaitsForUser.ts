import { cutOffTurns } from '../chat/cutOffTurns'
import { useSessionPart } from '../chat/useSessionPart'
import { useStore } from '../store'
import { readSituation, waitsForUser } from './situation'

/** Whether a chat's queue goes on only when the user does something, though it isn't paused. */
export function useWaitsForUser(sessionId: string | null): boolean {
  useStore(cutOffTurns)
  return useSessionPart(
    sessionId ?? '',
    () => sessionId !== null && waitsForUser(readSituation(sessionId)),
  )
}
