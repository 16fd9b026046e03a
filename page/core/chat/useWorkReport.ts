import { useEffect, useSyncExternalStore } from 'react'
import { isAgentWorking } from './messages'
import { chatStoreGlobal, chatStoreReader } from './store'

const isAnyAgentWorking = () =>
  chatStoreGlobal.listSessionIds().some((sessionId) => {
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    return snapshot !== undefined && isAgentWorking(snapshot.chatState)
  })

/** Tells the host whether an agent works in this window: it may keep the computer awake for that. */
export function useWorkReport(): void {
  const isWorking = useSyncExternalStore(chatStoreGlobal.subscribeAll, isAnyAgentWorking)
  useEffect(() => hostBridge.setAgentWorking(isWorking), [isWorking])
}
