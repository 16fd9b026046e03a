const base = 500
const cap = 30_000

/** Any time up to a bound that doubles, so that windows don't reconnect in step. */
export const backoffDelay = (failures: number) =>
  Math.floor(Math.random() * Math.min(cap, base * 2 ** failures))

/** Fails with the signal's reason as soon as that aborts. */
export function sleep(milliseconds: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    signal.throwIfAborted()
    const stop = () => {
      clearTimeout(timer)
      reject(signal.reason)
    }
    const timer = setTimeout(() => {
      signal.removeEventListener('abort', stop)
      resolve()
    }, milliseconds)
    signal.addEventListener('abort', stop, { once: true })
  })
}
