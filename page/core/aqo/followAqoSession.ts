import type { AqoSessionEvent } from '../../../bridge/records/aqo'

/**
 * Hands on what the host answers now, and then what its events tell, until the answered function is
 * called. An answer that comes after an event is outdated.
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
