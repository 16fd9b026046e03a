/**
 * Calls `onTick` every minute, and when the user comes back to the window. Returns the function that
 * stops it.
 */
export function subscribeToClock(onTick: () => void): () => void {
  const timer = setInterval(onTick, 60_000)
  window.addEventListener('focus', onTick)
  return () => {
    clearInterval(timer)
    window.removeEventListener('focus', onTick)
  }
}
