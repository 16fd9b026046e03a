import type { AppSettings, SettingKey } from '../../bridge/settings'

/**
 * Changes a part of a setting that holds several things:
 * `changeSetting('keyboardShortcuts', (shortcuts) => ({ ...shortcuts, find: null }))`.
 * The windows do so one after another, each with the record as it is then, so that no change undoes
 * one made elsewhere.
 */
export const changeSetting = <Key extends SettingKey>(
  key: Key,
  change: (stored: AppSettings[Key]) => AppSettings[Key],
): Promise<void> =>
  navigator.locks.request(`qem.setting.${key}`, async () => {
    await hostBridge.setSetting(key, change(await hostBridge.getSetting(key)))
  })
