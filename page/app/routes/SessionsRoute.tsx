/*
 * Shows the session history; opening a session switches to the pair view with its id and no
 * animation.
 */
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { SessionListView } from '../../work/history/SessionListView'

export function SessionsRoute() {
  const setView = useNavigation()
  return (
    <SessionListView
      onOpen={(resumeSessionId) => setView('pair', { disableAnimation: true, resumeSessionId })}
    />
  )
}
