/*
 * Passes an extension from a deep link on to the extensions screen. Once the screen has taken it,
 * the history entry is replaced by one without state, so returning doesn't offer it again.
 */
import { useCallback } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ExtensionsView } from '../../extensions/list/ExtensionsView'
import { readRouteState } from './routeState'

export function ExtensionsRoute() {
  const { deepLinkConfig, showEnvVars } = readRouteState(useLocation())
  const navigate = useNavigate()
  const forgetDeepLink = useCallback(
    () => void navigate('/extensions', { replace: true }),
    [navigate],
  )
  return (
    <ExtensionsView
      deepLinkConfig={deepLinkConfig}
      showEnvVars={showEnvVars}
      onDeepLinkTaken={forgetDeepLink}
    />
  )
}
