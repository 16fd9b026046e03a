import type { AppSettings } from '../../bridge/settings'

interface Closing {
  settings: Pick<AppSettings, 'closeToTray' | 'showDockIcon'>
  quitting: boolean
  /** False when the window's backend has exited, which makes the window useless. */
  hasBackend: boolean
  isAgentWorking: boolean
  /** Other chat windows with a running backend. */
  otherChats: { isHidden: boolean }[]
  hasTray(): boolean
  platform: NodeJS.Platform
}

/**
 * Whether the last chat window hides instead of closing, if an icon can bring it back. While its
 * agent works, it also counts as the last one if all others are hidden.
 */
export function shouldHideOnClose(closing: Closing): boolean {
  const { settings, quitting, hasBackend, isAgentWorking, otherChats, hasTray, platform } = closing
  const isLast = otherChats.every(({ isHidden }) => isHidden && isAgentWorking)
  if (quitting || !settings.closeToTray || !hasBackend || !isLast) return false
  return hasTray() || (platform === 'darwin' && settings.showDockIcon)
}
