import { chatStoreGlobal } from '../chat/store'
import { createStore } from '../store'
import { probeBackendReachable } from './probeBackend'

/** The agent's process runs but answers nobody. When it goes on, everything arrives, in order. */
export const hangingAgent = createStore({ isHanging: false })

/** How long the agent may take to confirm that it has stopped. */
const patienceMs = 15_000

/** Probes the backend when a stopped turn doesn't end. Returns the function that ends the watch. */
export function watchForHangingAgent(): () => void {
  /** By session. */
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
        setTimeout(() => probe(sessionId), patienceMs),
      )
  })
  return () => {
    unsubscribe()
    for (const sessionId of [...timers.keys()]) endWait(sessionId)
  }
}
