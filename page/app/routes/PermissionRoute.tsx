/*
 * Shows the permission rules and works out from the route state where closing leads.
 */
import { useLocation } from 'react-router'
import { PermissionRulesView } from '../../extensions/permissions/PermissionRulesView'
import { useNavigation, type ViewName } from '../../shell/navigation/viewNavigator'
import { readRouteState } from './routeState'

const parents: ViewName[] = ['pair', 'settings', 'sessions', 'schedules', 'recipes', 'skills']

/** Closing leads back to the screen that opened this one. */
export function PermissionRoute() {
  const setView = useNavigation()
  const { parentView = 'chat', parentViewOptions } = readRouteState(useLocation())
  // A parent outside the list, or none at all, leads to 'chat'. For example, 'recipes' returns to
  // the recipes, while 'extensions' ends in the chat. The parent's options are passed along in
  // both cases.
  const close = () => setView(parents.includes(parentView) ? parentView : 'chat', parentViewOptions)
  return <PermissionRulesView onClose={close} />
}
