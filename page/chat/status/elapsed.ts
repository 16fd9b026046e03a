import { useEffect, useState } from 'react'

/** The whole seconds since it was last switched on. */
export function useElapsedSeconds(on: boolean): number {
  const [seconds, setSeconds] = useState(0)
  useEffect(() => {
    if (!on) return
    const start = Date.now()
    setSeconds(0)
    const timer = setInterval(() => setSeconds(Math.floor((Date.now() - start) / 1000)), 1000)
    return () => clearInterval(timer)
  }, [on])
  return seconds
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Minutes and seconds, such as 62:05. */
export const formatMinutes = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`

export function formatElapsedClock(seconds: number): string {
  const hours = Math.floor(seconds / 3600)
  const clock = `${twoDigits(Math.floor(seconds / 60) % 60)}:${twoDigits(seconds % 60)}`
  return hours > 0 ? `${hours}:${clock}` : clock
}
