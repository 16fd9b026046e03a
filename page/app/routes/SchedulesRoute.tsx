/*
 * Passes a schedule from a deep link on to the schedules screen. Once it is taken, the entry is
 * replaced by one without state, so that going back doesn't open it again.
 */
import { useCallback } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { SchedulesView } from '../../work/schedules/list/SchedulesView'
import { readRouteState } from './routeState'

export function SchedulesRoute() {
  const { pendingScheduleDeepLink } = readRouteState(useLocation())
  const navigate = useNavigate()
  const forgetDeepLink = useCallback(
    () => void navigate('/schedules', { replace: true }),
    [navigate],
  )
  return (
    <SchedulesView
      pendingScheduleDeepLink={pendingScheduleDeepLink}
      onDeepLinkTaken={forgetDeepLink}
    />
  )
}
