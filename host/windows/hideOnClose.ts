import type { AppSettings } from '../../bridge/settings'

interface Closing {
  settings: Pick<AppSettings, 'closeToTray' | 'showDockIcon'>
  quitting: boolean
  otherWindows: number
  hasTray: boolean
  platform: NodeJS.Platform
}

/** Whether the last window hides instead of closing: only where the user can get it back. */
export function shouldHideOnClose(closing: Closing): boolean {
  const { settings, quitting, otherWindows, hasTray, platform } = closing
  if (quitting || !settings.closeToTray || otherWindows > 0) return false
  return hasTray || (platform === 'darwin' && settings.showDockIcon)
}
