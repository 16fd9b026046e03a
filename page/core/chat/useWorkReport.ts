import { useEffect, useSyncExternalStore } from 'react'
import { ChatState } from './messages'
import { chatStoreGlobal, chatStoreReader } from './store'

const working = new Set([ChatState.Thinking, ChatState.Streaming, ChatState.Compacting])

const isAnyAgentWorking = () =>
  chatStoreGlobal.listSessionIds().some((sessionId) => {
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    return snapshot !== undefined && working.has(snapshot.chatState)
  })

/** Tells the host whether an agent works in this window: it may keep the computer awake for that. */
export function useWorkReport(): void {
  const isWorking = useSyncExternalStore(chatStoreGlobal.subscribeAll, isAnyAgentWorking)
  useEffect(() => hostBridge.setAgentWorking(isWorking), [isWorking])
}
