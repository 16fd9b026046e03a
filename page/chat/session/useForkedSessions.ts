import { useEffect } from 'react'
import { AppEvents, dispatchAppEvent, onAppEvent } from '../../core/appEvents'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { moveDraft } from '../composer/drafts'

/** Opens a session that was forked from another one. Its first message is already in its queue. */
export function useForkedSessions() {
  const setView = useNavigation()
  useEffect(
    () =>
      onAppEvent(AppEvents.SESSION_FORKED, ({ newSessionId, replacedSessionId }) => {
        dispatchAppEvent(AppEvents.SESSION_CREATED)
        if (replacedSessionId) moveDraft(replacedSessionId, newSessionId)
        setView('pair', { disableAnimation: true, resumeSessionId: newSessionId })
      }),
    [setView],
  )
}
