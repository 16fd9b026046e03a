import { useEffect, useState } from 'react'

/** Renders its component again every second, so that what it computes from the time stays right. */
export function useEverySecond(isOn: boolean): void {
  const [, tick] = useState(0)
  useEffect(() => {
    if (!isOn) return
    const render = () => tick((count) => count + 1)
    // A chat that comes back into view shows an old time until then.
    render()
    const timer = setInterval(render, 1000)
    return () => clearInterval(timer)
  }, [isOn])
}
