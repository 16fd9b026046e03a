import { BrowserWindow } from 'electron'
import { send } from '../bridge'
import { listRecentDirs } from '../files/recentDirs'
import { log } from '../log'
import { createMainWindow } from './createMainWindow'
import { listChatWindows } from './registry'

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

/** The folder worked in last. */
export const recentDir = async (): Promise<string | undefined> => (await listRecentDirs())[0]

/** A chat window on the given folder, else on the one worked in last. */
export async function openDefaultChatWindow(dir?: string): Promise<BrowserWindow | null> {
  return createMainWindow({ dir: dir || (await recentDir()) })
}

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

/** Brings every window forward, each a little lower and further right so that all can be seen. */
export async function showAllWindows(): Promise<void> {
  const windows = BrowserWindow.getAllWindows()
  if (windows.length === 0) {
    log.info('No windows are open, creating a new one...')
    await openDefaultChatWindow()
    return
  }
  for (const [index, window] of windows.entries()) {
    const [x = 0, y = 0] = window.getPosition()
    window.setPosition(x + 30 * index, y + 30 * index)
    if (!window.isVisible()) window.show()
    window.focus()
  }
}
