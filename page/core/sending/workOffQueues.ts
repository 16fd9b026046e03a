import { isAcpReconnecting, subscribeAcpReconnecting } from '../acp/connection'
import { windowBackend } from '../acp/windowBackend'
import { cutOffTurns } from '../chat/cutOffTurns'
import { connectionLost } from '../chat/failures'
import { ChatState } from '../chat/messages'
import type { SessionSnapshot } from '../chat/snapshot'
import { spokenSession } from '../chat/spokenSession'
import { chatStore, chatStoreGlobal } from '../chat/store'
import { subscribeWaitsForNetwork } from '../network/modelPlaces'
import { chatQueueStore } from '../queue/chatQueueStore'
import { dispatch } from './dispatch'

/** Nothing more can be sent here. The chat's next window does it; until then the user should know. */
function markUnsent() {
  for (const sessionId of chatStoreGlobal.listSessionIds())
    if (chatQueueStore.getSnapshot(sessionId).sent.length > 0)
      chatStore.setSubmitError(sessionId, connectionLost)
}

/**
 * Sends what waits in this window's queues as soon as each chat's agent is free, on screen or not,
 * and sees to it that nothing gets lost which has gone out. Returns the function that ends it.
 */
export function workOffQueues(): () => void {
  const opened = new Set<string>()
  const reloading = new Set<string>()
  const due = new Set<string>()

  /** Once everybody has heard how the last turn ended. */
  function sendSoon(sessionId: string) {
    if (due.size === 0)
      queueMicrotask(() => {
        const sessionIds = [...due]
        due.clear()
        for (const id of sessionIds) void dispatch(id, { type: 'rested' })
      })
    due.add(sessionId)
  }

  function follow(sessionId: string, snapshot: SessionSnapshot) {
    if (!opened.has(sessionId)) void chatQueueStore.open(sessionId)
    opened.add(sessionId)
    if (snapshot.chatState === ChatState.LoadingConversation) reloading.add(sessionId)
    else if (!isAcpReconnecting() && !snapshot.sessionLoadError) {
      void dispatch(sessionId, { type: 'changed', isReloaded: reloading.delete(sessionId) })
      sendSoon(sessionId)
    }
  }

  const sendAll = () => chatStoreGlobal.listSessionIds().forEach(sendSoon)
  const stops = [
    chatStoreGlobal.subscribeAll(follow),
    chatQueueStore.subscribe((key) => key && sendSoon(key)),
    subscribeAcpReconnecting(sendAll),
    subscribeWaitsForNetwork(sendAll),
    spokenSession.subscribe(sendAll),
    cutOffTurns.subscribe(sendAll),
    windowBackend.subscribe(markUnsent),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
