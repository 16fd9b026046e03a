import type { Location } from 'react-router'
import type { ViewOptions } from '../../shell/navigation/viewNavigator'

/** Whoever opens a route of this window hands it such a state, or none. */
export const readRouteState = ({ state }: Location): ViewOptions => state ?? {}

/** The window opened with this route and has gone nowhere else yet. */
export const isFirstEntry = ({ key }: Location): boolean => key === 'default'
