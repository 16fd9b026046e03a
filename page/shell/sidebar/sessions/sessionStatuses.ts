import { useSyncExternalStore } from 'react'
import { hasBackendStopped, windowBackend } from '../../../core/acp/windowBackend'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { createStore } from '../../../core/store'

/** Waiting for the user counts as idle. */
type StreamState = 'idle' | 'streaming' | 'error'

export interface SessionStatus {
  streamState: StreamState
  hasUnreadActivity: boolean
}

export type SessionStatuses = ReturnType<typeof createSessionStatuses>

/** Undefined while nobody knows, as the session is being loaded. */
function toStreamState(snapshot: SessionSnapshot): StreamState | undefined {
  const status = getTurnStatus(snapshot)
  if (status === 'working' || status === 'outlived' || status === 'elsewhere') return 'streaming'
  if (status !== 'loading') return 'idle'
  if (!snapshot.sessionLoadError) return undefined
  // With the backend gone nothing can be loaded, and the chats are as they were.
  return hasBackendStopped() ? 'idle' : 'error'
}

/** What the sessions of this window are doing, and which of them did something unseen. */
export function createSessionStatuses() {
  const store = createStore<Partial<Record<string, SessionStatus>>>({})
  let openId: string | undefined

  function setUnread(sessionId: string, hasUnreadActivity: boolean) {
    const status = store.get()[sessionId]
    if (status && status.hasUnreadActivity !== hasUnreadActivity)
      store.set({ [sessionId]: { ...status, hasUnreadActivity } })
  }

  function take(sessionId: string, snapshot?: SessionSnapshot) {
    const streamState = snapshot && toStreamState(snapshot)
    const before = store.get()[sessionId]
    if (!streamState || before?.streamState === streamState) return
    const hasAnswered = before?.streamState === 'streaming' && streamState === 'idle'
    const hasUnreadActivity =
      (hasAnswered && sessionId !== openId) || (before?.hasUnreadActivity ?? false)
    store.set({ [sessionId]: { streamState, hasUnreadActivity } })
  }

  return {
    ...store,

    /** The user sees everything that happens in the session on screen. */
    setOpen(sessionId: string | undefined) {
      openId = sessionId
      if (sessionId) setUnread(sessionId, false)
    },

    /** Follows all chats, on screen or not, until the answered function is called. */
    follow(): () => void {
      const takeAll = () => {
        for (const id of chatStoreGlobal.listSessionIds()) take(id, chatStoreReader.getSnapshot(id))
      }
      takeAll()
      const stops = [chatStoreGlobal.subscribeAll(take), windowBackend.subscribe(takeAll)]
      return () => {
        for (const stop of stops) stop()
      }
    },
  }
}

export const useSessionStatus = ({ get, subscribe }: SessionStatuses, sessionId: string) =>
  useSyncExternalStore(subscribe, () => get()[sessionId])
