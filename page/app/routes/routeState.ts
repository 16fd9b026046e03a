import type { Location } from 'react-router'
import type { ViewOptions } from '../../shell/navigation/viewNavigator'

/** The typed state of a route; empty when it was opened without one. */
export const readRouteState = ({ state }: Location): ViewOptions => state ?? {}

/** Whether this is the route that the window was opened with. */
export const isFirstEntry = ({ key }: Location): boolean => key === 'default'
