import type { BrowserWindow } from 'electron'

/** On macOS a window in full screen has a space of its own, which stays, black, when it hides. */
export const hasOwnSpace = (
  window: Pick<BrowserWindow, 'isFullScreen'>,
  platform = process.platform,
): boolean => platform === 'darwin' && window.isFullScreen()

export function hideWindow(window: BrowserWindow, platform = process.platform): void {
  if (!hasOwnSpace(window, platform)) {
    window.hide()
    return
  }
  window.once('leave-full-screen', () => window.hide())
  window.setFullScreen(false)
}
