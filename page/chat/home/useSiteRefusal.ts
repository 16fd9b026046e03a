import { useEffect, useState } from 'react'
import { repeat } from '../../core/repeat'

const lookAgainMs = 30_000

/**
 * Whether the site that this window is connected to takes its secret no more, as when that has
 * expired.
 */
export function useSiteRefusal(isOnSite: boolean): boolean {
  const [isRefused, setIsRefused] = useState(false)
  useEffect(() => {
    if (!isOnSite) return
    return repeat(async (signal) => {
      const status = await hostBridge.getBackendStatus().catch(() => undefined)
      // A site that can't be reached has refused nothing.
      const isKnown = status && status.kind !== 'unreachable'
      if (isKnown && !signal.aborted) setIsRefused(status.kind === 'unauthorized')
      return lookAgainMs
    })
  }, [isOnSite])
  return isOnSite && isRefused
}
