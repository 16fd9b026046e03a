import { useEffect, useEffectEvent } from 'react'
import { repeat } from './repeat'

/**
 * Does something again and again for as long as the component lives, each time a while after the
 * last one has ended. Meanwhile nothing happens in a window that nobody sees, or during a pause.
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
