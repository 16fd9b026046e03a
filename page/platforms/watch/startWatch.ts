import type { AqoSessionEvent } from '../../../bridge/records/aqo'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { holdForWindow } from '../../core/holdForWindow'
import { createWatch, type PromptUnasked } from './sendErrand'
import { startRounds } from './watchInterval'

const watch = createWatch()

/** True in the one window that runs the watch for all, until it closes or its agent ends. */
let hasWatchLock = false
let isLockRequested = false
let wake = () => {}
let lastRound = Promise.resolve()

function requestLock() {
  if (isLockRequested) return
  isLockRequested = true
  void holdForWindow('qem.aqoWatch', () => {
    hasWatchLock = true
    wake()
  })
}

/** Runs the watch for the signed-in user until the returned function is called. */
export function startWatch(userId: string, promptUnasked: PromptUnasked): () => void {
  const rounds = startRounds(async (signal) => {
    if (!hasWatchLock || hasBackendStopped()) return
    // Two rounds at once, as after switching the watch off and on, would create two sessions.
    lastRound = lastRound
      .then(() => watch.promptNext(userId, promptUnasked, signal))
      .catch((error) => console.warn('The watch has missed a round:', error))
    await lastRound
  })
  // All windows collect notifications, as any of them may have to run the watch next.
  function follow(event: AqoSessionEvent) {
    if (event.type === 'notify') watch.addNotices(event.items)
    if (event.type === 'notify' || event.type === 'watch') rounds.wake()
  }
  hostBridge.onAqoSessionEvent(follow)
  wake = rounds.wake
  requestLock()
  return () => {
    hostBridge.offAqoSessionEvent(follow)
    rounds.stop()
    watch.forgetUser()
  }
}
