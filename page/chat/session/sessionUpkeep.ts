import { useCallback, useEffect } from 'react'
import { subscribeAcpReconnecting } from '../../core/acp/connection'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { AppEvents, onAppEvent } from '../../core/chat/events'
import { ChatState } from '../../core/chat/messages'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { keepCutOffMessage, sendLostMessage } from './cutOffMessages'

/** Agents change their extensions, and other windows continue a chat, without telling this one. */
const refreshInterval = 5000

/** Loads a session again that failed to load or has changed, and announces its extensions. */
function refresh(sessionId: string, onSessionLoaded: () => void) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (snapshot?.session && snapshot.chatState === ChatState.Idle)
    sessionApi.loadSession(sessionId, { onSessionLoaded })
}

type Submit = (submission: ChatSubmission) => boolean

/** The connection is down, so nobody hears how the running turn goes on. */
export function giveUpTurn(sessionId: string): void {
  keepCutOffMessage(sessionId)
  chatStore.clearActivePromptAttempt(sessionId)
}

/** The connection is back. Tells whether the session could be loaded again. */
export async function restoreChat(sessionId: string, submit: Submit): Promise<boolean> {
  await sessionApi.restoreSession(sessionId)
  const isLoaded = !chatStoreReader.getSnapshot(sessionId)?.sessionLoadError
  if (isLoaded) sendLostMessage(sessionId, submit)
  return isLoaded
}

/** Keeps a session as the backend has it, through every broken connection. */
export function useLoadedSession(sessionId: string, isActive: boolean, submit: Submit) {
  const onSessionLoaded = useCallback(() => sendLostMessage(sessionId, submit), [sessionId, submit])
  const load = useCallback(
    () => sessionApi.loadSession(sessionId, { onSessionLoaded }),
    [sessionId, onSessionLoaded],
  )
  useEffect(() => {
    load()
  }, [load])

  useEffect(
    () =>
      subscribeAcpReconnecting((isDown) =>
        isDown ? giveUpTurn(sessionId) : restoreChat(sessionId, submit),
      ),
    [sessionId, submit],
  )

  useEffect(() => {
    if (!isActive) return
    const refreshNow = () => refresh(sessionId, onSessionLoaded)
    refreshNow()
    const timer = setInterval(() => {
      if (document.visibilityState === 'visible' && document.hasFocus()) refreshNow()
    }, refreshInterval)
    window.addEventListener('focus', refreshNow)
    return () => {
      clearInterval(timer)
      window.removeEventListener('focus', refreshNow)
    }
  }, [sessionId, isActive, onSessionLoaded])

  return load
}

/** Takes over the name that the session is given elsewhere in the window. */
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
