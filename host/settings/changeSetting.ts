import {
  type AppSettings,
  defaultSettings,
  languages,
  type SettingKey,
} from '../../bridge/settings'
import { broadcast } from '../bridge'
import { log } from '../log'
import { updateSettings } from './settings'

type Effect<Key extends SettingKey> = (value: AppSettings[Key]) => void

const effects = new Map<SettingKey, Effect<SettingKey>[]>()

/** Runs `effect` whenever a page changes this setting, before the other pages are told. */
export function onSettingChange<Key extends SettingKey>(key: Key, effect: Effect<Key>): void {
  const others = effects.get(key) ?? []
  effects.set(key, [...others, (value) => effect(value as AppSettings[Key])])
}

/** Stores a setting that a page sent. Unknown keys and languages are logged and ignored. */
export function changeSetting<Key extends SettingKey>(key: Key, value: AppSettings[Key]): void {
  if (!Object.hasOwn(defaultSettings, key) && key !== 'globalShortcut') {
    log.warn(`Invalid setting key rejected: ${key}`)
    return
  }
  if (key === 'language' && !languages.some((language) => language === value)) {
    log.warn(`Invalid language setting rejected: ${value}`)
    return
  }
  updateSettings((settings) => {
    const { ttsClientId } = settings.kestroVoice
    settings[key] = value
    // The host creates this id, possibly while a page was editing the rest of the record.
    settings.kestroVoice.ttsClientId ||= ttsClientId
  })
  for (const effect of effects.get(key) ?? []) {
    try {
      effect(value)
    } catch (error) {
      log.error(`The changed setting ${key} could not be applied:`, error)
    }
  }
  broadcast('setting-changed', { key, value })
}
