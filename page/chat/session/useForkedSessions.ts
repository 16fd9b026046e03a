import { useEffect } from 'react'
import { AppEvents, dispatchAppEvent, onAppEvent } from '../../core/appEvents'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { moveUnsent } from '../composer/moveUnsent'

/** Opens a session that was forked from another one. Its first message is already in its queue. */
export function useForkedSessions() {
  const setView = useNavigation()
  useEffect(
    () =>
      onAppEvent(AppEvents.SESSION_FORKED, ({ newSessionId, replacedSessionId }) => {
        dispatchAppEvent(AppEvents.SESSION_CREATED)
        if (replacedSessionId) moveUnsent(replacedSessionId, newSessionId)
        setView('pair', { disableAnimation: true, resumeSessionId: newSessionId })
      }),
    [setView],
  )
}
