import { app } from 'electron'
import {
  type AppSettings,
  defaultKeyboardShortcuts,
  type KeyboardShortcuts,
} from '../../bridge/settings'
import { log } from '../log'
import { systemKeyStore } from './keyStore'
import { shortcutsFromLegacy } from './legacyShortcut'
import { SettingsStore } from './settingsStore'

let store: SettingsStore | undefined

function settingsStore(): SettingsStore {
  store ??= new SettingsStore(app.getPath('userData'), systemKeyStore, log)
  return store
}

/** Reads the current settings from disk and fills in defaults. Never throws. */
export const loadSettings = (): AppSettings => settingsStore().load()

/** Changes the stored settings: `updateSettings((settings) => { settings.theme = 'dark' })`. */
export function updateSettings(change: (settings: AppSettings) => void): void {
  settingsStore().update(change)
}

export const effectiveShortcuts = ({ keyboardShortcuts }: AppSettings): KeyboardShortcuts => ({
  ...defaultKeyboardShortcuts,
  ...keyboardShortcuts,
})

/** Runs once at start-up, before the shortcuts are registered and the menus are built. */
export function migrateLegacyShortcut(): void {
  const keyboardShortcuts = shortcutsFromLegacy(settingsStore().stored())
  if (!keyboardShortcuts) return
  try {
    updateSettings((settings) => {
      settings.keyboardShortcuts = keyboardShortcuts
      delete settings.globalShortcut
    })
  } catch (error) {
    log.error('The hotkey of an earlier version could not be taken over:', error)
  }
}
