import type { BrowserWindow } from 'electron'

/** On macOS a full-screen window has its own space, which stays black if the window hides. */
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
