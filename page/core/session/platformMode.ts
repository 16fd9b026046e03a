import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'
import { useSetting } from '../useSetting'

/** An external server is a Hox site; the built-in backend belongs to the Aqo platform. */
export const getPlatformMode = (config?: ExternalQemd): 'hox' | 'aqo' =>
  config?.enabled && config.url.trim() ? 'hox' : 'aqo'

export const readExternalQemd = (): Promise<ExternalQemd> =>
  hostBridge.getSetting('externalQemd').then(
    (config) => config ?? defaultSettings.externalQemd,
    () => defaultSettings.externalQemd,
  )

/** Follows the setting; `config` is absent until it has been read. */
export function usePlatformMode() {
  const config = useSetting('externalQemd')
  return { mode: getPlatformMode(config), config }
}
