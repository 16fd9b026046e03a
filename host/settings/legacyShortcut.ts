import { defaultKeyboardShortcuts, type KeyboardShortcuts } from '../../bridge/settings'
import type { StoredRecord } from './recordFile'

/** Converts the single hotkey of earlier versions; undefined when there is nothing to convert. */
export function shortcutsFromLegacy(stored: StoredRecord): KeyboardShortcuts | undefined {
  if (!('globalShortcut' in stored) || 'keyboardShortcuts' in stored) return undefined
  const hotkey = typeof stored.globalShortcut === 'string' ? stored.globalShortcut : null
  return {
    ...defaultKeyboardShortcuts,
    focusWindow: hotkey,
    quickLauncher: launcherShortcut(hotkey),
  }
}

/** Earlier versions opened the launcher with the same keys plus Shift. */
function launcherShortcut(hotkey: string | null): string | null {
  if (!hotkey) return null
  return hotkey.includes('Shift') ? hotkey : hotkey.replace(/(?=\+g$)/i, '+Shift')
}
