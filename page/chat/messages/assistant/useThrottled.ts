import { useEffect, useState } from 'react'

/**
 * A value that changes fast: its first change at once, the next ones at most once in each interval
 * of milliseconds, and always the latest. Without an interval the value itself.
 */
export function useThrottled<Value>(value: Value, interval: number | undefined): Value {
  const [shown, setShown] = useState({ value, since: Number.NEGATIVE_INFINITY })
  useEffect(() => {
    if (value === shown.value) return
    const show = () => setShown({ value, since: performance.now() })
    const wait = shown.since + (interval ?? 0) - performance.now()
    if (wait <= 0) return show()
    const timer = setTimeout(show, wait)
    return () => clearTimeout(timer)
  }, [value, interval, shown])
  return interval === undefined ? value : shown.value
}
