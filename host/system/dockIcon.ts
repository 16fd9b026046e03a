import { app } from 'electron'
import { changeSetting } from '../settings/changeSetting'
import { loadSettings } from '../settings/settings'
import { focusBestWindow } from '../windows/bringForward'

/** Without a tray icon the dock icon stays, as nothing else would lead to the application. */
export function hideDockIconIfUnwanted(): void {
  const { showDockIcon, showMenuBarIcon } = loadSettings()
  if (!showDockIcon && showMenuBarIcon) app.dock?.hide()
}

/** Shows or hides the dock icon. Returns false when the system has no dock. */
export function setDockIcon(shown: boolean): boolean {
  if (!app.dock) return false
  changeSetting('showDockIcon', shown)
  if (shown) void app.dock.show()
  else if (loadSettings().showMenuBarIcon) {
    app.dock.hide()
    // Hiding the dock icon takes the focus from the application.
    setTimeout(focusBestWindow, 50)
  }
  return true
}
