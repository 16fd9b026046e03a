import { useEffect, useEffectEvent } from 'react'
import { repeat } from '../repeat'

/**
 * Runs an action repeatedly while the component is mounted, with a pause after each run. Skips the
 * runs while the window is hidden.
 */
export function useRepeated(
  action: () => Promise<unknown>,
  milliseconds: number,
  { isPaused = false } = {},
) {
  const run = useEffectEvent(action)
  useEffect(() => {
    if (isPaused) return
    return repeat(async () => {
      if (!document.hidden) await run()
      return milliseconds
    }, milliseconds)
  }, [milliseconds, isPaused])
}
