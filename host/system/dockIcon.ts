import { app } from 'electron'
import { changeSetting } from '../settings/changeSetting'
import { loadSettings } from '../settings/settings'
import { focusBestWindow } from '../windows/openWindows'

/** At start-up. Without a tray the dock icon is the only way to the application, so it stays. */
export function hideDockIconIfUnwanted(): void {
  const { showDockIcon, showMenuBarIcon } = loadSettings()
  if (!showDockIcon && showMenuBarIcon) app.dock?.hide()
}

/** Answers whether the system has a dock. */
export function setDockIcon(shown: boolean): boolean {
  if (!app.dock) return false
  changeSetting('showDockIcon', shown)
  if (shown) void app.dock.show()
  else if (loadSettings().showMenuBarIcon) {
    app.dock.hide()
    // With its dock icon the application loses the focus.
    setTimeout(focusBestWindow, 50)
  }
  return true
}
