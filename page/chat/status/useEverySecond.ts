import { useEffect, useState } from 'react'

/** Draws its component anew every second. */
export function useEverySecond(isOn: boolean): void {
  const [, tick] = useState(0)
  useEffect(() => {
    if (!isOn) return
    const timer = setInterval(() => tick((count) => count + 1), 1000)
    return () => clearInterval(timer)
  }, [isOn])
}
