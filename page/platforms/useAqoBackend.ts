import type { ExternalQemd } from '../../bridge/settings'
import { getPlatformMode, readExternalQemd, usePlatformMode } from '../core/session/platformMode'

const belongsToUser = (config: ExternalQemd) =>
  getPlatformMode(config) === 'aqo' && appConfig.get('QEM_EXTERNAL_BACKEND') !== true

/**
 * Whether this window's agent is the user's own, working with Aqo. Only that agent gets the tools
 * and the watch of Aqo, never a site's. A window stays connected to its site when the setting
 * changes, so the setting alone doesn't tell.
 */
export function useAqoBackend(): boolean {
  const { config } = usePlatformMode()
  return config !== undefined && belongsToUser(config)
}

/** Like `useAqoBackend`, for code outside components. */
export const hasAqoBackend = async (): Promise<boolean> => belongsToUser(await readExternalQemd())
