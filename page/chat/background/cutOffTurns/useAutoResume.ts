import { useCallback, useMemo, useSyncExternalStore } from 'react'
import { autoResume } from './autoResume'
import type { AutoResumeState } from './autoResumeState'

export interface AutoResume extends AutoResumeState {
  cancel: () => void
  retryNow: () => void
  /** Call when the user stops the turn, so that it isn't resumed. */
  noteUserStop: () => void
}

/** Progress of resuming the session's cut-off turn, with the user's actions. */
export function useAutoResume(sessionId: string): AutoResume {
  const state = useSyncExternalStore(
    useCallback((onChange) => autoResume.subscribe(sessionId, onChange), [sessionId]),
    () => autoResume.getState(sessionId),
  )
  return useMemo(
    () => ({
      ...state,
      cancel: () => autoResume.cancel(sessionId),
      retryNow: () => autoResume.retryNow(sessionId),
      noteUserStop: () => autoResume.noteUserStop(sessionId),
    }),
    [sessionId, state],
  )
}
