import { useEffect, useSyncExternalStore } from 'react'
import { chatStoreGlobal, chatStoreReader } from './store'
import { isAgentAtWork } from './turnStatus'

const isAnyAgentWorking = () =>
  chatStoreGlobal
    .listSessionIds()
    .some((sessionId) => isAgentAtWork(chatStoreReader.getSnapshot(sessionId)))

/** Tells the host whether an agent is working, so that it can keep the computer awake. */
export function useWorkReport(): void {
  const isWorking = useSyncExternalStore(chatStoreGlobal.subscribeAll, isAnyAgentWorking)
  useEffect(() => hostBridge.setAgentWorking(isWorking), [isWorking])
}
