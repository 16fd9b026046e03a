import { useSyncExternalStore } from 'react'
import { hasBackendStopped, windowBackend } from '../../../core/acp/windowBackend'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { createStore } from '../../../core/store'

/** A session that waits for the user counts as idle. */
type StreamState = 'idle' | 'streaming' | 'error'

export interface SessionStatus {
  streamState: StreamState
  hasUnreadActivity: boolean
}

export type SessionStatuses = ReturnType<typeof createSessionStatuses>

/** Undefined while the session is being loaded. */
function toStreamState(snapshot: SessionSnapshot): StreamState | undefined {
  const status = getTurnStatus(snapshot)
  if (status === 'working' || status === 'outlived' || status === 'elsewhere') return 'streaming'
  if (status !== 'loading') return 'idle'
  if (!snapshot.sessionLoadError) return undefined
  // After the backend has stopped, no session can be loaded, which is no error of the session.
  return hasBackendStopped() ? 'idle' : 'error'
}

/** Tracks which sessions of this window are running, have failed or have unseen activity. */
export function createSessionStatuses() {
  const store = createStore<Partial<Record<string, SessionStatus>>>({})
  let openId: string | undefined

  function setUnread(sessionId: string, hasUnreadActivity: boolean) {
    const status = store.get()[sessionId]
    if (status && status.hasUnreadActivity !== hasUnreadActivity)
      store.set({ [sessionId]: { ...status, hasUnreadActivity } })
  }

  function update(sessionId: string, snapshot?: SessionSnapshot) {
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

    /** Sets the session on screen, whose activity counts as seen. */
    setOpen(sessionId: string | undefined) {
      openId = sessionId
      if (sessionId) setUnread(sessionId, false)
    },

    /** Tracks all loaded chats. Returns the function that stops it. */
    follow(): () => void {
      const updateAll = () => {
        for (const id of chatStoreGlobal.listSessionIds())
          update(id, chatStoreReader.getSnapshot(id))
      }
      updateAll()
      const stops = [chatStoreGlobal.subscribeAll(update), windowBackend.subscribe(updateAll)]
      return () => {
        for (const stop of stops) stop()
      }
    },
  }
}

export const useSessionStatus = ({ get, subscribe }: SessionStatuses, sessionId: string) =>
  useSyncExternalStore(subscribe, () => get()[sessionId])
