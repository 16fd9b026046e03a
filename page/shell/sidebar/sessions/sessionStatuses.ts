import { useSyncExternalStore } from 'react'
import { AppEvents, onAppEvent, type StreamState } from '../../../core/chat/events'
import { createStore } from '../../../core/store'

export interface SessionStatus {
  streamState: StreamState
  hasUnreadActivity: boolean
}

export type SessionStatuses = ReturnType<typeof createSessionStatuses>

/** What the sessions of this window are doing, and which of them did something unseen. */
export function createSessionStatuses() {
  const store = createStore<Partial<Record<string, SessionStatus>>>({})
  let openId: string | undefined

  function setUnread(sessionId: string, hasUnreadActivity: boolean) {
    const status = store.get()[sessionId]
    if (status && status.hasUnreadActivity !== hasUnreadActivity)
      store.set({ [sessionId]: { ...status, hasUnreadActivity } })
  }

  return {
    ...store,

    /** The user sees everything that happens in the session on screen. */
    setOpen(sessionId: string | undefined) {
      openId = sessionId
      if (sessionId) setUnread(sessionId, false)
    },

    follow: () =>
      onAppEvent(AppEvents.SESSION_STATUS_UPDATE, ({ sessionId, streamState }) => {
        const before = store.get()[sessionId]
        const hasAnswered = before?.streamState === 'streaming' && streamState === 'idle'
        const hasUnreadActivity = before?.hasUnreadActivity ?? false
        if (before?.streamState !== streamState)
          store.set({ [sessionId]: { streamState, hasUnreadActivity } })
        if (hasAnswered && sessionId !== openId) setUnread(sessionId, true)
      }),
  }
}

export const useSessionStatus = ({ get, subscribe }: SessionStatuses, sessionId: string) =>
  useSyncExternalStore(subscribe, () => get()[sessionId])
