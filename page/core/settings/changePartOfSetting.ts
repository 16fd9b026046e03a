import type { AppSettings, SettingKey } from '../../../bridge/settings'

/**
 * Changes a part of a setting that holds several things: `changePartOfSetting('keyboardShortcuts',
 * (shortcuts) => ({ ...shortcuts, find: null }))`. A lock makes the windows take turns, each with
 * the newest record, so that none overwrites another one's change.
 */
export const changePartOfSetting = <Key extends SettingKey>(
  key: Key,
  change: (stored: AppSettings[Key]) => AppSettings[Key],
): Promise<void> =>
  navigator.locks.request(`qem.setting.${key}`, async () => {
    await hostBridge.setSetting(key, change(await hostBridge.getSetting(key)))
  })
