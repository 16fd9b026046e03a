import { isDeepStrictEqual } from 'node:util'
import { BrowserWindow, type Rectangle } from 'electron'
import { send } from '../bridge'
import { log } from '../log'
import { createMainWindow } from './createMainWindow'
import { listChatWindows } from './registry'
import { isReachable, workAreas } from './windowState'

type Placed = Pick<BrowserWindow, 'isDestroyed' | 'isVisible' | 'isMinimized'>

/** The window the user most likely means: one in sight, else a minimized one, else the last. */
export function pickPreferredWindow<Window extends Placed>(windows: Window[]): Window | undefined {
  const open = windows.filter((window) => !window.isDestroyed())
  return (
    open.find((window) => window.isVisible() && !window.isMinimized()) ??
    open.find((window) => window.isMinimized()) ??
    open.at(-1)
  )
}

export function bringForward(window: BrowserWindow): void {
  if (window.isMinimized()) window.restore()
  if (!window.isVisible()) window.show()
  window.focus()
}

/** A chat window on the given folder, else on the one worked in last. */
export const openDefaultChatWindow = (dir?: string): Promise<BrowserWindow | null> =>
  createMainWindow({ dir })

/** The first chat window, brought forward; a new one when there is none. */
export async function bringChatWindowForward(): Promise<BrowserWindow | null> {
  const [window] = listChatWindows()
  if (!window) return openDefaultChatWindow()
  bringForward(window)
  return window
}

export async function focusBestWindow(): Promise<void> {
  const window = pickPreferredWindow(BrowserWindow.getAllWindows())
  if (!window) {
    await openDefaultChatWindow()
    return
  }
  bringForward(window)
  send(window, 'focus-input')
}

/**
 * Where windows go so that each can be seen: one that lies exactly on an earlier one moves lower
 * and further right, as long as its title bar stays on a screen.
 */
export function spreadOut(windows: Rectangle[], screens: Rectangle[]): Rectangle[] {
  const placed: Rectangle[] = []
  for (const window of windows) {
    let place = window
    while (placed.some((other) => isDeepStrictEqual(other, place))) {
      place = { ...place, x: place.x + 30, y: place.y + 30 }
    }
    placed.push(isReachable(place, screens) ? place : window)
  }
  return placed
}

/** Brings every window forward. */
export async function showAllWindows(): Promise<void> {
  const windows = BrowserWindow.getAllWindows()
  if (windows.length === 0) {
    log.info('No windows are open, creating a new one...')
    await openDefaultChatWindow()
    return
  }
  const bounds = windows.map((window) => window.getBounds())
  const places = spreadOut(bounds, workAreas())
  for (const [index, window] of windows.entries()) {
    const place = places[index]
    if (place && place !== bounds[index]) window.setPosition(place.x, place.y)
    if (!window.isVisible()) window.show()
    window.focus()
  }
}
