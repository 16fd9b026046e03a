import { chatStoreGlobal } from '../chat/store'
import { createStore } from '../store'
import { probeBackendReachable } from './probeBackend'

/**
 * Whether the agent's process is running but not responding. Requests sent meanwhile are handled in
 * order when it recovers.
 */
export const hangingAgent = createStore({ isHanging: false })

/** Time limit for the agent to confirm that the user has stopped a turn. */
const cancelTimeoutMs = 15_000

/** Checks the backend when a stopped turn doesn't end. Returns a function that ends the checks. */
export function watchForHangingAgent(): () => void {
  /** Timers of unconfirmed cancellations by session id. */
  const timers = new Map<string, ReturnType<typeof setTimeout>>()

  function endWait(sessionId: string) {
    clearTimeout(timers.get(sessionId))
    timers.delete(sessionId)
    if (timers.size === 0 && hangingAgent.get().isHanging) hangingAgent.set({ isHanging: false })
  }
  async function probe(sessionId: string) {
    const isReachable = await probeBackendReachable()
    if (!isReachable && timers.has(sessionId)) hangingAgent.set({ isHanging: true })
  }

  const unsubscribe = chatStoreGlobal.subscribeAll((sessionId, snapshot) => {
    if (!snapshot.pendingCancelPromptAttemptId) endWait(sessionId)
    else if (!timers.has(sessionId))
      timers.set(
        sessionId,
        setTimeout(() => probe(sessionId), cancelTimeoutMs),
      )
  })
  return () => {
    unsubscribe()
    for (const sessionId of [...timers.keys()]) endWait(sessionId)
  }
}
