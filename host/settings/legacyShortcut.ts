import { defaultKeyboardShortcuts, type KeyboardShortcuts } from '../../bridge/settings'
import type { StoredRecord } from './recordFile'

/** The shortcuts of a file that knows only the single hotkey of earlier versions. */
export function shortcutsFromLegacy(stored: StoredRecord): KeyboardShortcuts | undefined {
  if (!('globalShortcut' in stored) || 'keyboardShortcuts' in stored) return undefined
  const hotkey = typeof stored.globalShortcut === 'string' ? stored.globalShortcut : null
  return {
    ...defaultKeyboardShortcuts,
    focusWindow: hotkey,
    quickLauncher: launcherBeside(hotkey),
  }
}

/** Earlier versions opened the launcher by the same keys with Shift. */
function launcherBeside(hotkey: string | null): string | null {
  if (!hotkey) return null
  return hotkey.includes('Shift') ? hotkey : hotkey.replace(/(?=\+g$)/i, '+Shift')
}
