import { useEffect, useRef, useState } from 'react'

/** Milliseconds until the next drawing, by the value and by what the last drawing took. */
type Interval<Value> = (value: Value, cost: number) => number

/**
 * A value that changes fast: its first change at once, the next ones at most once in each interval,
 * and always the latest. Without an interval the value itself.
 */
export function useThrottled<Value>(value: Value, interval: Interval<Value> | undefined): Value {
  const [shown, setShown] = useState({ value, since: Number.NEGATIVE_INFINITY })
  const cost = useRef(0)
  useEffect(() => {
    if (value === shown.value) return
    const show = () => {
      const since = performance.now()
      setShown({ value, since })
      requestAnimationFrame(() => {
        // Runs when the frame has been laid out and painted.
        setTimeout(() => {
          cost.current = performance.now() - since
        })
      })
    }
    const wait = shown.since + (interval?.(value, cost.current) ?? 0) - performance.now()
    if (wait <= 0) return show()
    const timer = setTimeout(show, wait)
    return () => clearTimeout(timer)
  }, [value, interval, shown])
  return interval === undefined ? value : shown.value
}
