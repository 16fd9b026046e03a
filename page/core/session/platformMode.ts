import { useEffect, useState } from 'react'
import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'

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
  const [config, setConfig] = useState<ExternalQemd>()
  useEffect(() => {
    let reading = 0
    async function read() {
      const current = ++reading
      const next = await readExternalQemd()
      if (current === reading) setConfig(next)
    }
    read()
    const stop = hostBridge.onSettingsChanged(({ key }) => {
      if (key === 'externalQemd') read()
    })
    return () => {
      reading = 0
      stop()
    }
  }, [])
  return { mode: getPlatformMode(config), config }
}
