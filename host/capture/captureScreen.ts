import { setTimeout as delay } from 'node:timers/promises'
import { BrowserWindow, screen } from 'electron'
import type { ScreenCapture } from '../../bridge/records/system'
import { errorText } from '../errors'
import { grabRegion } from './grabRegion'
import { mayRecordScreen } from './recordingPermission'
import { selectRegion } from './selectRegion'

/** How long the screen goes on showing a window that was hidden, and one that was closed. */
const hidingMs = 220
const closingMs = 140

/** Takes a picture of the part of the screen that the user chooses, without our own windows. */
export async function captureScreenRegion(caller: BrowserWindow): Promise<ScreenCapture> {
  if (!(await mayRecordScreen())) return { ok: false, error: 'permission' }
  const display = screen.getDisplayNearestPoint(screen.getCursorScreenPoint())
  const hadFocus = caller.isFocused()
  const hidden = BrowserWindow.getAllWindows().filter(
    (window) => window.isVisible() && !window.isMinimized(),
  )
  for (const window of hidden) window.hide()
  try {
    if (hidden.length > 0) await delay(hidingMs)
    const region = await selectRegion(display.bounds)
    if (!region) return { ok: false, error: 'cancelled' }
    await delay(closingMs)
    return await grabRegion(display, region)
  } catch (error) {
    return { ok: false, error: 'failed', message: errorText(error) }
  } finally {
    for (const window of hidden) if (!window.isDestroyed()) window.showInactive()
    if (hadFocus && !caller.isDestroyed()) caller.focus()
  }
}
