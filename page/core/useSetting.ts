import { useEffect, useState } from 'react'
import { type AppSettings, defaultSettings, type SettingKey } from '../../bridge/settings'

/** What a screen shows at first, so that nothing in it moves once the setting has been read. */
const lastRead: Partial<AppSettings> = {}

/** Follows one of the application's settings; undefined until it has been read. */
export function useSetting<Key extends SettingKey>(key: Key): AppSettings[Key] | undefined {
  const [value, setValue] = useState<AppSettings[Key] | undefined>(lastRead[key])
  useEffect(() => {
    let newest = 0
    async function read() {
      const reading = ++newest
      const stored = await hostBridge.getSetting(key).catch(() => undefined)
      if (reading !== newest) return
      lastRead[key] = stored ?? defaultSettings[key]
      setValue(lastRead[key])
    }
    void read()
    const stop = hostBridge.onSettingsChanged((change) => {
      if (change.key !== key) return
      // At once, so that who has just chosen never sees the old value again; what is read then is
      // complete.
      setValue(change.value as AppSettings[Key])
      void read()
    })
    return () => {
      newest = 0
      stop()
    }
  }, [key])
  return value
}
