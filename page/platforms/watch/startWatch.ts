import type { AqoSessionEvent } from '../../../bridge/records/aqo'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { holdForWindow } from '../../core/holdForWindow'
import { startRounds } from './rounds'
import { createWatch, type PromptUnasked } from './watch'

const watch = createWatch()

/** One of the windows is on duty for all, until it closes or its agent ends. */
let isOnDuty = false
let isSeekingDuty = false
let wake = () => {}
let lastRound = Promise.resolve()

function seekDuty() {
  if (isSeekingDuty) return
  isSeekingDuty = true
  void holdForWindow('qem.aqoWatch', () => {
    isOnDuty = true
    wake()
  })
}

/** Keeps watch for the signed-in user until the returned function is called. */
export function startWatch(userId: string, promptUnasked: PromptUnasked): () => void {
  const rounds = startRounds(async (signal) => {
    if (!isOnDuty || hasBackendStopped()) return
    // Two at once, such as when it is switched off and on again, would create two sessions.
    lastRound = lastRound
      .then(() => watch.tellNext(userId, promptUnasked, signal))
      .catch((error) => console.warn('The watch has missed a round:', error))
    await lastRound
  })
  // The others hear of everything too: one of them may have to take over.
  function follow(event: AqoSessionEvent) {
    if (event.type === 'notify') watch.addNotices(event.items)
    if (event.type === 'notify' || event.type === 'watch') rounds.wake()
  }
  hostBridge.onAqoSessionEvent(follow)
  wake = rounds.wake
  seekDuty()
  return () => {
    hostBridge.offAqoSessionEvent(follow)
    rounds.stop()
    watch.forgetUser()
  }
}
