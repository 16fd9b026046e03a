/*
 * Shows the app library as a route, without any route state.
 */
import { AppsView } from '../../extensions/appLibrary/AppsView'

export const AppsRoute = () => <AppsView />
