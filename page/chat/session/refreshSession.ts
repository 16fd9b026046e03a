import { useCallback, useEffect } from 'react'
import { ChatState } from '../../core/chat/chatMessage'
import { chatStoreReader } from '../../core/chat/store'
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
