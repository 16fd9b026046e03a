import { useEffect, useState } from 'react'

const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000))

/** The whole seconds that are left until then; null without a time. */
export function useCountdown(end: number | null): number | null {
  const [, tick] = useState(0)
  useEffect(() => {
    if (end === null) return
    const timer = setInterval(() => tick((count) => count + 1), 1000)
    return () => clearInterval(timer)
  }, [end])
  return end === null ? null : secondsUntil(end)
}
