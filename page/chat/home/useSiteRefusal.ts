import { useEffect, useState } from 'react'
import { repeat } from '../../core/repeat'

const lookAgainMs = 30_000

/** Whether the connected site rejects the window's secret, for instance because it has expired. */
export function useSiteRefusal(isOnSite: boolean): boolean {
  const [isRefused, setIsRefused] = useState(false)
  useEffect(() => {
    if (!isOnSite) return
    return repeat(async (signal) => {
      const status = await hostBridge.getBackendStatus().catch(() => undefined)
      // An unreachable site doesn't change the result.
      const isKnown = status && status.kind !== 'unreachable'
      if (isKnown && !signal.aborted) setIsRefused(status.kind === 'unauthorized')
      return lookAgainMs
    })
  }, [isOnSite])
  return isOnSite && isRefused
}
