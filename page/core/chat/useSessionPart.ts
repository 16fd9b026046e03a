import { useCallback, useSyncExternalStore } from 'react'
import type { SessionSnapshot } from './snapshot'
import { chatStoreReader, subscribeSession } from './store'

/**
 * A part of the session as it stands. Its user is drawn again only when that part changes, so the
 * selection must give the same value for the same part.
 */
export function useSessionPart<Part>(
  sessionId: string,
  select: (snapshot: SessionSnapshot | undefined) => Part,
): Part {
  const subscribe = useCallback(
    (onChange: () => void) => subscribeSession(sessionId, onChange),
    [sessionId],
  )
  return useSyncExternalStore(subscribe, () => select(chatStoreReader.getSnapshot(sessionId)))
}
