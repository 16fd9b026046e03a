import { useEffect, useState } from 'react'

/** Draws its component anew every second. */
export function useEverySecond(isOn: boolean): void {
  const [, tick] = useState(0)
  useEffect(() => {
    if (!isOn) return
    const draw = () => tick((count) => count + 1)
    // A chat that comes back into view shows an old time until then.
    draw()
    const timer = setInterval(draw, 1000)
    return () => clearInterval(timer)
  }, [isOn])
}
