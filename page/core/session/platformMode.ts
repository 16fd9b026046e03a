import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'
import { changePartOfSetting } from '../settings/changePartOfSetting'
import { useSetting } from '../settings/useSetting'

/** An external server is a Hox site; the built-in backend belongs to the Aqo platform. */
export const getPlatformMode = (config?: ExternalQemd): 'hox' | 'aqo' =>
  config?.enabled && config.url.trim() ? 'hox' : 'aqo'

/**
 * Whether this window's agent runs on a Hox site. A window keeps its agent when the setting changes,
 * so the mode alone doesn't tell.
 */
export const isWindowOnSite = (): boolean =>
  appConfig.get('QEM_EXTERNAL_BACKEND_SOURCE') === 'settings'

export const readExternalQemd = (): Promise<ExternalQemd> =>
  hostBridge.getSetting('externalQemd').then(
    (config) => config ?? defaultSettings.externalQemd,
    () => defaultSettings.externalQemd,
  )

/**
 * Changes some members of the stored record. The others keep what another window may have changed
 * meanwhile, such as a removed secret.
 */
export const changeExternalQemd = (change: Partial<ExternalQemd>): Promise<void> =>
  changePartOfSetting('externalQemd', (stored) => {
    const changed = { ...stored, ...change }
    // An unreadable record looks like the default one. Storing that would erase the site's address
    // and secret.
    if (!changed.url.trim()) throw new Error('The connection to the HOX site could not be read.')
    return changed
  })

/** `config` is undefined until the setting has been read. */
export function usePlatformMode() {
  const config = useSetting('externalQemd')
  return { mode: getPlatformMode(config), config }
}
