import { useCallback, useEffect, useRef, useState } from 'react'

const restMs = 800
const none: ReadonlySet<string> = new Set()

/**
 * Lets the user throw several switches of a list in peace: it is sorted anew only when none has
 * been thrown for a while.
 */
export function useDelayedSort(sort?: () => Promise<void>) {
  /** The entries whose switches wait for the sorting. */
  const [togglingNames, setTogglingNames] = useState(none)
  const [isSortPending, setIsSortPending] = useState(false)
  const running = useRef(new Set<string>())
  const timer = useRef<number>(undefined)

  const finish = useCallback(() => {
    clearTimeout(timer.current)
    setIsSortPending(false)
    setTogglingNames(new Set(running.current))
  }, [])
  useEffect(() => () => clearTimeout(timer.current), [])

  function sortAfter(delayMs: number) {
    clearTimeout(timer.current)
    setIsSortPending(true)
    const current = window.setTimeout(async () => {
      await sort?.()
      if (timer.current === current) finish()
    }, delayMs)
    timer.current = current
  }

  /** A second throw of the same switch does nothing until the first has shown its effect. */
  async function toggle(name: string, change: () => Promise<void> | void) {
    if (togglingNames.has(name) || running.current.has(name)) return
    running.current.add(name)
    setTogglingNames((names) => new Set(names).add(name))
    let delayMs = restMs
    try {
      await change()
    } catch {
      delayMs = 0
    }
    running.current.delete(name)
    sortAfter(delayMs)
  }

  return { togglingNames, isSortPending, toggle, finish }
}
