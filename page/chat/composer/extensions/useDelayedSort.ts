import { useCallback, useEffect, useRef, useState } from 'react'

const sortDelayMs = 800
const none: ReadonlySet<string> = new Set()

/**
 * Debounces the sorting of a list of switches, so that its rows don't move while the user clicks
 * several of them.
 */
export function useDelayedSort(sort?: () => Promise<void>) {
  /** Entries whose switch was clicked since the last sort. */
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

  /** Runs `change` and schedules a sort. Until then more clicks on the same switch are ignored. */
  async function toggle(name: string, change: () => Promise<void> | void) {
    if (togglingNames.has(name) || running.current.has(name)) return
    running.current.add(name)
    setTogglingNames((names) => new Set(names).add(name))
    let delayMs = sortDelayMs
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
