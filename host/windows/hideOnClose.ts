import type { AppSettings } from '../../bridge/settings'

interface Closing {
  settings: Pick<AppSettings, 'closeToTray' | 'showDockIcon'>
  quitting: boolean
  /** Without it the window is of no more use. */
  hasBackend: boolean
  /** Further chat windows that can be used. */
  otherChats: number
  hasTray: boolean
  platform: NodeJS.Platform
}

/** Whether the last chat window hides instead of closing: only where the user can get it back. */
export function shouldHideOnClose(closing: Closing): boolean {
  const { settings, quitting, hasBackend, otherChats, hasTray, platform } = closing
  if (quitting || !settings.closeToTray || !hasBackend || otherChats > 0) return false
  return hasTray || (platform === 'darwin' && settings.showDockIcon)
}
