import { useEffect } from 'react'
import { AppEvents, onAppEvent } from '../../core/appEvents'
import { chatStore, chatStoreReader } from '../../core/chat/store'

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
