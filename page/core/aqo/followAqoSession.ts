import type { AqoSessionEvent } from '../../../bridge/records/aqo'

/**
 * Passes the current value to `show`, then each change from the host's events, until the returned
 * function is called. A reply that arrives after an event is stale and dropped.
 */
export function followAqoSession<Value>(
  ask: () => Promise<Value>,
  readEvent: (event: AqoSessionEvent) => Value | undefined,
  show: (value: Value) => void,
): () => void {
  const answer = new AbortController()
  function follow(event: AqoSessionEvent) {
    const value = readEvent(event)
    if (value === undefined) return
    answer.abort()
    show(value)
  }
  hostBridge.onAqoSessionEvent(follow)
  ask().then(
    (value) => {
      if (!answer.signal.aborted) show(value)
    },
    (error) =>
      console.error('The AQO session could not be asked, and the next event tells:', error),
  )
  return () => {
    answer.abort()
    hostBridge.offAqoSessionEvent(follow)
  }
}
