import { useCallback, useSyncExternalStore } from 'react'
import type { SessionSnapshot } from './snapshot'
import { chatStoreReader, subscribeSession } from './store'

/** The session as it stands; none while this page's store does not hold it. */
export function useSessionSnapshot(sessionId: string): SessionSnapshot | undefined {
  const subscribe = useCallback(
    (onChange: () => void) => subscribeSession(sessionId, onChange),
    [sessionId],
  )
  return useSyncExternalStore(subscribe, () => chatStoreReader.getSnapshot(sessionId))
}
