import type { Location } from 'react-router'
import type { ViewOptions } from '../../shell/navigation/viewNavigator'

interface RouteState extends ViewOptions {
  /** The host has opened the route, so there is no way back from it. */
  fromExternal?: boolean
}

/** Whoever opens a route of this window hands it such a state, or none. */
export const readRouteState = ({ state }: Location): RouteState => state ?? {}

/** The window opened with this route and has gone nowhere else yet. */
export const isFirstEntry = ({ key }: Location): boolean => key === 'default'
