import { useLocation } from 'react-router'
import { useNavigation, type ViewName } from '../../shell/navigation/viewNavigator'
import { permissionRulesModalMessages } from './messages'
import { PlainScreen } from './PlainScreen'
import { readRouteState } from './routeState'

const parents: ViewName[] = ['pair', 'settings', 'sessions', 'schedules', 'recipes', 'skills']

/** Closing leads to the screen that has opened this one. */
export function PermissionRoute() {
  const setView = useNavigation()
  const { parentView = 'chat', parentViewOptions } = readRouteState(useLocation())
  const close = () => setView(parents.includes(parentView) ? parentView : 'chat', parentViewOptions)
  return <PlainScreen title={permissionRulesModalMessages.title} onClose={close} />
}
