import { useCallback, useSyncExternalStore } from 'react'
import type { SessionSnapshot } from './snapshot'
import { chatStoreReader, subscribeSession } from './store'

/**
 * Follows a session, but tells of changes that come in a rush only once in `gap` milliseconds: of
 * the first at once, and of the others together.
 */
function subscribeCalmly(sessionId: string, onChange: () => void, gap: number): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let hasMore = false
  function tell() {
    hasMore = false
    timer = setTimeout(() => {
      timer = undefined
      if (hasMore) tell()
    }, gap)
    onChange()
  }
  const stop = subscribeSession(sessionId, () => {
    hasMore = true
    if (timer === undefined) tell()
  })
  return () => {
    stop()
    clearTimeout(timer)
  }
}

/**
 * A part of the session as it stands. Its user is drawn again only when that part changes, so the
 * selection must give the same value for the same part. What changes hundreds of times a second
 * needs a `gap` between drawings, in milliseconds.
 */
export function useSessionPart<Part>(
  sessionId: string,
  select: (snapshot: SessionSnapshot | undefined) => Part,
  gap = 0,
): Part {
  const subscribe = useCallback(
    (onChange: () => void) =>
      gap > 0 ? subscribeCalmly(sessionId, onChange, gap) : subscribeSession(sessionId, onChange),
    [sessionId, gap],
  )
  return useSyncExternalStore(subscribe, () => select(chatStoreReader.getSnapshot(sessionId)))
}
