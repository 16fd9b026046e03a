import { useCallback, useEffect } from 'react'
import { ChatState } from '../../core/chat/chatMessage'
import { AppEvents, onAppEvent } from '../../core/chat/events'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { keepLoaded } from '../../core/session/keepLoaded'
import { sessionApi } from '../../core/session/sessionApi'

/** Polling interval: agents and other windows change sessions without notifying this one. */
const refreshMs = 5000

/** Loads a session again that failed to load or has changed, and announces its extensions. */
export function refreshSession(sessionId: string) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (snapshot?.session && snapshot.chatState === ChatState.Idle) sessionApi.loadSession(sessionId)
}

/** Loads a session and keeps it up to date, also after lost connections. */
export function useLoadedSession(sessionId: string, isActive: boolean) {
  const load = useCallback(() => sessionApi.loadSession(sessionId), [sessionId])
  useEffect(() => keepLoaded(sessionId), [sessionId])

  useEffect(() => {
    if (!isActive) return
    const refreshNow = () => refreshSession(sessionId)
    refreshNow()
    const timer = setInterval(() => {
      if (document.visibilityState === 'visible' && document.hasFocus()) refreshNow()
    }, refreshMs)
    window.addEventListener('focus', refreshNow)
    return () => {
      clearInterval(timer)
      window.removeEventListener('focus', refreshNow)
    }
  }, [sessionId, isActive])

  return load
}

/** Updates the session's name when it is renamed elsewhere in the window. */
export function useRenames(sessionId: string) {
  useEffect(
    () =>
      onAppEvent(AppEvents.SESSION_RENAMED, ({ sessionId: renamed, newName, userInitiated }) => {
        const session = chatStoreReader.getSnapshot(sessionId)?.session
        if (renamed !== sessionId || !session) return
        if (session.name === newName && !userInitiated) return
        const byUser = userInitiated ? { user_set_name: true } : {}
        chatStore.setSessionMetadata(sessionId, { ...session, name: newName, ...byUser })
      }),
    [sessionId],
  )
}
