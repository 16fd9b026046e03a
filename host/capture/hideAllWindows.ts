import { setTimeout as delay } from 'node:timers/promises'
import { BrowserWindow } from 'electron'
import { hasOwnSpace } from '../windows/hideWindow'

/** Milliseconds until a hidden window has disappeared from the screen. */
const hidingMs = 220

/**
 * Hides all windows, waits until they have disappeared, and returns them, covered ones first. On
 * macOS a covered window isn't "visible" until those in front of it are gone.
 */
export async function hideAllWindows(): Promise<BrowserWindow[]> {
  const hidden: BrowserWindow[] = []
  for (;;) {
    const seen = BrowserWindow.getAllWindows().filter(
      (window) =>
        !hidden.includes(window) &&
        window.isVisible() &&
        !window.isMinimized() &&
        !hasOwnSpace(window),
    )
    if (seen.length === 0) return hidden
    for (const window of seen) window.hide()
    hidden.unshift(...seen)
    await delay(hidingMs)
  }
}
