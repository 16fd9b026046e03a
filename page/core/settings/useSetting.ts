import { type AppSettings, defaultSettings, type SettingKey } from '../../../bridge/settings'
import { createFollowed, type Followed } from '../followed'
import { useStore } from '../store'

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
    // Show the new value at once, so that the user never sees the old one again, then read the
    // stored one, which is complete.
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
 * Follows one of the application's settings; undefined until the first read. A screen that is
 * opened again starts with the last known value, so that nothing in it jumps.
 */
export function useSetting<Key extends SettingKey>(key: Key): AppSettings[Key] | undefined {
  settings[key] ??= createFollowed((show) => follow(key, show))
  return useStore(settings[key]) as AppSettings[Key] | undefined
}
