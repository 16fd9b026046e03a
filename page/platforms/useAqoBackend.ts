import type { ExternalQemd } from '../../bridge/settings'
import { getPlatformMode, readExternalQemd, usePlatformMode } from '../core/session/platformMode'

const belongsToUser = (config: ExternalQemd) =>
  getPlatformMode(config) === 'aqo' && appConfig.get('QEM_EXTERNAL_BACKEND') !== true

/**
 * Whether this window's agent is the user's own, working with Aqo. The tools and the watch of Aqo
 * belong to that agent, and never to the one of a site that the window is connected to, which it
 * stays when the setting changes.
 */
export function useAqoBackend(): boolean {
  const { config } = usePlatformMode()
  return config !== undefined && belongsToUser(config)
}

/** The same, for work that isn't part of a component. */
export const hasAqoBackend = async (): Promise<boolean> => belongsToUser(await readExternalQemd())
