import { handle } from '../bridge'
import { appLocale } from './appLocale'
import { changeSetting } from './changeSetting'
import { loadSettings } from './settings'

export function registerSettings(): void {
  handle('readSetting', (_sender, key) => {
    const settings = loadSettings()
    return Object.hasOwn(settings, key) ? settings[key] : undefined
  })
  handle('writeSetting', (_sender, key, value) => changeSetting(key, value))
  handle('getAppLocale', () => appLocale())

  handle('getSpellcheckState', () => loadSettings().spellcheckEnabled)
  handle('setSpellcheck', (_sender, enabled) => {
    changeSetting('spellcheckEnabled', enabled)
    return true
  })
}
