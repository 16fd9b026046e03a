import { isAcpReconnecting, subscribeAcpReconnecting } from '../acp/connection'
import { windowBackend } from '../acp/windowBackend'
import { ChatState } from '../chat/chatMessage'
import { cutOffTurns } from '../chat/cutOffTurns'
import { connectionLost } from '../chat/keptFailures'
import type { SessionSnapshot } from '../chat/snapshot'
import { spokenSession } from '../chat/spokenSession'
import { chatStore, chatStoreGlobal } from '../chat/store'
import { subscribeWaitsForNetwork } from '../network/modelPlaces'
import { chatQueueStore } from '../queue/chatQueueStore'
import { dispatch } from './dispatch'

/** Shows an error in chats with unsent messages, which only another window can send now. */
function markUnsent() {
  for (const sessionId of chatStoreGlobal.listSessionIds())
    if (chatQueueStore.getSnapshot(sessionId).sent.length > 0)
      chatStore.setSubmitError(sessionId, connectionLost)
}

/**
 * Sends the queued messages of all chats in this window as soon as their agents are free, and sends
 * lost messages again. Returns a function that stops this.
 */
export function workOffQueues(): () => void {
  const opened = new Set<string>()
  const reloading = new Set<string>()
  const due = new Set<string>()

  /** Deferred, so that all subscribers first learn how the last turn ended. */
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
