import { type AppSettings, defaultSettings, type SettingKey } from '../../bridge/settings'
import { createFollowed, type Followed } from './followed'
import { useStore } from './store'

function follow<Key extends SettingKey>(key: Key, show: (value: AppSettings[Key]) => void) {
  let newest = 0
  async function read() {
    const reading = ++newest
    const stored = await hostBridge.getSetting(key).catch(() => undefined)
    if (reading === newest) show(stored ?? defaultSettings[key])
  }
  void read()
  const stop = hostBridge.onSettingsChanged((change) => {
    if (change.key !== key) return
    // At once, so that who has just chosen never sees the old value again; what is read then is
    // complete.
    if (change.value !== undefined) show(change.value as AppSettings[Key])
    void read()
  })
  return () => {
    newest = 0
    stop()
  }
}

const settings: { [Key in SettingKey]?: Followed<unknown> } = {}

/**
 * Follows one of the application's settings; undefined until it has been read. A screen that comes
 * again shows what it showed last, so that nothing in it moves once that has been read anew.
 */
export function useSetting<Key extends SettingKey>(key: Key): AppSettings[Key] | undefined {
  settings[key] ??= createFollowed((show) => follow(key, show))
  return useStore(settings[key]) as AppSettings[Key] | undefined
}
