import { useEffect, useRef, useState } from 'react'

/** Milliseconds between two renders, given the duration of the last one. */
type Interval<Value> = (value: Value, cost: number) => number

/**
 * Throttles a value that changes fast. Returns its first change at once, then the latest value
 * after each interval. Without an interval, returns the value itself.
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
        // Runs after the frame was laid out and painted.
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
