import { useEffect, useState } from 'react'
import type { AqoSessionEvent, AqoStatus } from '../../../bridge/records/aqo'

/** The user's sign-in at the Aqo platform; null until it is known. */
export function useAqoStatus(): AqoStatus | null {
  const [status, setStatus] = useState<AqoStatus | null>(null)
  useEffect(() => {
    const answer = new AbortController()
    function follow(event: AqoSessionEvent) {
      if (event.type !== 'status') return
      answer.abort()
      setStatus(event.status)
    }
    hostBridge.onAqoSessionEvent(follow)
    hostBridge.aqoGetStatus().then(
      (current) => {
        if (!answer.signal.aborted) setStatus(current)
      },
      (error) => console.error('The AQO sign-in could not be read:', error),
    )
    return () => {
      answer.abort()
      hostBridge.offAqoSessionEvent(follow)
    }
  }, [])
  return status
}
