import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'
import { changeSetting } from '../changeSetting'
import { useSetting } from '../useSetting'

/** An external server is a Hox site; the built-in backend belongs to the Aqo platform. */
export const getPlatformMode = (config?: ExternalQemd): 'hox' | 'aqo' =>
  config?.enabled && config.url.trim() ? 'hox' : 'aqo'

export const readExternalQemd = (): Promise<ExternalQemd> =>
  hostBridge.getSetting('externalQemd').then(
    (config) => config ?? defaultSettings.externalQemd,
    () => defaultSettings.externalQemd,
  )

/**
 * Changes members of the record as it is stored by then: what another window has changed meanwhile,
 * such as a secret that it has removed, stays so.
 */
export const changeExternalQemd = (change: Partial<ExternalQemd>): Promise<void> =>
  changeSetting('externalQemd', (stored) => {
    const changed = { ...stored, ...change }
    // A default stands in for a record that can't be read. Written back, it would wipe the site's
    // address and secret.
    if (!changed.url.trim()) throw new Error('The connection to the HOX site could not be read.')
    return changed
  })

/** Follows the setting; `config` is absent until it has been read. */
export function usePlatformMode() {
  const config = useSetting('externalQemd')
  return { mode: getPlatformMode(config), config }
}
