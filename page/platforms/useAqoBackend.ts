import { usePlatformMode } from '../core/session/platformMode'

/**
 * Whether this window's agent is the user's own, working with Aqo. The tools and the watch of Aqo
 * belong to that agent, and never to the one of a site that the window is connected to, which it
 * stays when the setting changes.
 */
export function useAqoBackend(): boolean {
  const { mode, config } = usePlatformMode()
  return config !== undefined && mode === 'aqo' && appConfig.get('QEM_EXTERNAL_BACKEND') !== true
}
