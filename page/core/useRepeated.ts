import { useEffect, useEffectEvent } from 'react'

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
    let timer: ReturnType<typeof setTimeout>
    let isOver = false
    async function repeat() {
      if (!document.hidden) await run()
      if (!isOver) timer = setTimeout(repeat, milliseconds)
    }
    timer = setTimeout(repeat, milliseconds)
    return () => {
      isOver = true
      clearTimeout(timer)
    }
  }, [milliseconds, isPaused])
}
