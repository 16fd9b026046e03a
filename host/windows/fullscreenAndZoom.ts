import { type BrowserWindow, type Rectangle, screen } from 'electron'

/** Bounds to restore when a window leaves full screen or is no longer zoomed. */
const beforeFullscreen = new WeakMap<BrowserWindow, Rectangle>()
const beforeZoom = new WeakMap<BrowserWindow, Rectangle>()

function leaveFullscreen(window: BrowserWindow, bounds = beforeFullscreen.get(window)): void {
  window.once('leave-full-screen', () => {
    if (bounds && !window.isDestroyed()) window.setBounds(bounds)
  })
  window.setFullScreen(false)
}

export function toggleFullscreen(window: BrowserWindow): { ok: boolean; fullscreen: boolean } {
  if (window.isFullScreen()) return exitFullscreen(window)
  beforeFullscreen.set(window, window.getBounds())
  window.setFullScreen(true)
  return { ok: true, fullscreen: true }
}

export function exitFullscreen(window: BrowserWindow): { ok: boolean; fullscreen: boolean } {
  if (window.isFullScreen()) leaveFullscreen(window)
  return { ok: true, fullscreen: false }
}

/** Enlarges the window to the screen's work area, or restores its earlier bounds. */
export function toggleZoom(window: BrowserWindow): { ok: boolean; zoomed: boolean } {
  const earlier = beforeZoom.get(window)
  if (window.isFullScreen()) {
    leaveFullscreen(window, beforeFullscreen.get(window) ?? earlier)
    return { ok: true, zoomed: false }
  }
  if (earlier) {
    beforeZoom.delete(window)
    window.setBounds(earlier)
    return { ok: true, zoomed: false }
  }
  const bounds = window.getBounds()
  beforeZoom.set(window, bounds)
  window.setBounds(screen.getDisplayMatching(bounds).workArea)
  return { ok: true, zoomed: true }
}
