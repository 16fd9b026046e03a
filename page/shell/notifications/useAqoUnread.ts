import { useEffect, useState } from 'react'
import type { AqoSessionEvent } from '../../../bridge/records/aqo'

/** How many of the platform's notifications the user hasn't read. */
export function useAqoUnread(signedIn: boolean): number {
  const [count, setCount] = useState(0)
  useEffect(() => {
    if (!signedIn) return
    const answer = new AbortController()
    function follow(event: AqoSessionEvent) {
      if (event.type !== 'unread') return
      answer.abort()
      setCount(event.count)
    }
    hostBridge.onAqoSessionEvent(follow)
    hostBridge.aqoGetUnread().then(
      (current) => {
        if (!answer.signal.aborted) setCount(current)
      },
      // The next event tells.
      () => {},
    )
    return () => {
      answer.abort()
      hostBridge.offAqoSessionEvent(follow)
      setCount(0)
    }
  }, [signedIn])
  return count
}
