import { useCallback, useSyncExternalStore } from 'react'
import type { SessionSnapshot } from './snapshot'
import { chatStoreReader, subscribeSession } from './store'

/**
 * Subscribes to a session with throttling: calls `onChange` at once for the first change, then at
 * most every `gap` milliseconds.
 */
function subscribeThrottled(sessionId: string, onChange: () => void, gap: number): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let hasMore = false
  function notify() {
    hasMore = false
    timer = setTimeout(() => {
      timer = undefined
      if (hasMore) notify()
    }, gap)
    onChange()
  }
  const stop = subscribeSession(sessionId, () => {
    hasMore = true
    if (timer === undefined) notify()
  })
  return () => {
    stop()
    clearTimeout(timer)
  }
}

/**
 * Selects a part of a session and renders again only when that part changes, so `select` must
 * return an identical value for an unchanged part. Parts that change hundreds of times a second
 * need a `gap`, the minimum time between renders in milliseconds.
 */
export function useSessionPart<Part>(
  sessionId: string,
  select: (snapshot: SessionSnapshot | undefined) => Part,
  gap = 0,
): Part {
  const subscribe = useCallback(
    (onChange: () => void) =>
      gap > 0
        ? subscribeThrottled(sessionId, onChange, gap)
        : subscribeSession(sessionId, onChange),
    [sessionId, gap],
  )
  return useSyncExternalStore(subscribe, () => select(chatStoreReader.getSnapshot(sessionId)))
}
