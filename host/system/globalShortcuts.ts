import { BrowserWindow, globalShortcut } from 'electron'
import { send } from '../bridge'
import { log } from '../log'
import { effectiveShortcuts, loadSettings } from '../settings/settings'
import { focusBestWindow, pickPreferredWindow } from '../windows/bringForward'
import { isChatWindow, listChatWindows } from '../windows/chatWindows'
import { openQuickLauncher } from '../windows/launcher/launcherWindow'

/** Registers the system-wide shortcuts and replaces earlier ones. */
export function registerGlobalShortcuts(): void {
  globalShortcut.unregisterAll()
  const { focusWindow, quickLauncher, screenshot } = effectiveShortcuts(loadSettings())
  register('Focus window', focusWindow, focusBestWindow)
  register('Launcher', quickLauncher, openQuickLauncher)
  register('Screenshot', screenshot, requestScreenshot)
}

function register(purpose: string, accelerator: string | null, act: () => void): void {
  if (!accelerator) return
  try {
    if (globalShortcut.register(accelerator, act)) return
    log.warn(`${purpose} hotkey is already taken by another app:`, accelerator)
  } catch (error) {
    log.error(`Error registering ${purpose.toLowerCase()} hotkey:`, error)
  }
}

/** Asks the focused chat to take a screenshot, else one that is visible. */
function requestScreenshot(): void {
  const focused = BrowserWindow.getFocusedWindow()
  const chat = focused && isChatWindow(focused) ? focused : pickPreferredWindow(listChatWindows())
  if (chat) send(chat, 'screen-capture-request')
}
