import type { AppSettings } from '../../bridge/settings'

interface Closing {
  settings: Pick<AppSettings, 'closeToTray' | 'showDockIcon'>
  quitting: boolean
  /** False when the window's backend has exited, which makes the window useless. */
  hasBackend: boolean
  /** Number of other chat windows with a running backend. */
  otherChats: number
  hasTray: boolean
  platform: NodeJS.Platform
}

/** Whether the last chat window hides instead of closing, if an icon can bring it back. */
export function shouldHideOnClose(closing: Closing): boolean {
  const { settings, quitting, hasBackend, otherChats, hasTray, platform } = closing
  if (quitting || !settings.closeToTray || !hasBackend || otherChats > 0) return false
  return hasTray || (platform === 'darwin' && settings.showDockIcon)
}
