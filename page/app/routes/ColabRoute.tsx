/*
 * Shows the team chat view as a route, without any parameters.
 */
import { ColabView } from '../../teamchat/ColabView'

export const ColabRoute = () => <ColabView />
