import { setTimeout as delay } from 'node:timers/promises'
import { type BrowserWindow, type Display, screen } from 'electron'
import type { ScreenCapture } from '../../bridge/records/system'
import { errorText } from '../errors'
import { isWaylandSession } from '../system/wayland'
import { bringForward } from '../windows/bringForward'
import { cutOut, takePicture } from './grabRegion'
import { hideAllWindows } from './hideAllWindows'
import { mayRecordScreen } from './recordingPermission'
import { selectRegion } from './selectRegion'

/** Milliseconds until the closed overlay has disappeared from the screen. */
const closingMs = 140

let isCapturing = false

/**
 * Captures a part of the screen that the user selects, without our own windows. Only one capture
 * runs at a time: a second one would hide the overlay of the first.
 */
export async function captureScreenRegion(caller: BrowserWindow): Promise<ScreenCapture> {
  if (isCapturing) return { ok: false, error: 'cancelled' }
  isCapturing = true
  try {
    return await capture(caller)
  } finally {
    isCapturing = false
  }
}

async function capture(caller: BrowserWindow): Promise<ScreenCapture> {
  if (!(await mayRecordScreen())) return { ok: false, error: 'permission' }
  const display = screen.getDisplayNearestPoint(screen.getCursorScreenPoint())
  const hadFocus = caller.isFocused()
  const isInSight = caller.isVisible() && !caller.isMinimized()
  const hidden = await hideAllWindows()
  try {
    const answer = await captureSelection(display)
    // The shortcut works while the window is hidden, but the user wants to see the picture.
    if (answer.ok && !isInSight && !caller.isDestroyed()) bringForward(caller)
    return answer
  } catch (error) {
    return { ok: false, error: 'failed', message: errorText(error) }
  } finally {
    for (const window of hidden) if (!window.isDestroyed()) showAgain(window)
    if (hadFocus && !caller.isDestroyed()) caller.focus()
  }
}

async function captureSelection(display: Display): Promise<ScreenCapture> {
  // Wayland tells neither where the pointer is nor where the overlay, so the user selects in a
  // picture that was taken before.
  const earlier = isWaylandSession() ? await takePicture(display) : undefined
  if (earlier?.ok === false) return earlier
  const selected = await selectRegion(display.bounds, earlier?.image)
  if (!selected) return { ok: false, error: 'cancelled' }
  if (!earlier) await delay(closingMs)
  const picture = earlier ?? (await takePicture(display))
  if (!picture.ok) return picture
  const part = cutOut(picture.image, selected.region, selected.area)
  return part.isEmpty()
    ? { ok: false, error: 'cancelled' }
    : { ok: true, dataUrl: part.toDataURL() }
}

/** On Wayland a window can't be shown without taking the focus. */
function showAgain(window: BrowserWindow): void {
  if (isWaylandSession()) window.show()
  else window.showInactive()
}
