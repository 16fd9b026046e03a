import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import type { SetView } from './viewNavigator'

/** Shows a chat, whichever screen is open. */
export function openSessionInPairView(id: string, setView: SetView) {
  const sessionId = id.trim()
  if (!sessionId) return
  dispatchAppEvent(AppEvents.ADD_ACTIVE_SESSION, { sessionId })
  setView('pair', { disableAnimation: true, resumeSessionId: sessionId })
}
