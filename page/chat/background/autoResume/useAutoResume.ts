import { useCallback, useMemo, useSyncExternalStore } from 'react'
import { autoResume } from './autoResume'
import type { AutoResumeState } from './autoResumeState'

export interface AutoResume extends AutoResumeState {
  cancel: () => void
  retryNow: () => void
  /** The user stops the turn, so nothing is to resume it. */
  noteUserStop: () => void
}

/** How far the page is in resuming the session's interrupted turn. */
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
