import type { BrowserWindow } from './browserWindow'

/** All windows in order of creation. */
export const openWindows: BrowserWindow[] = []

let focused: BrowserWindow | undefined

export const focusedWindow = (): BrowserWindow | undefined => focused

export function moveFocus(to: BrowserWindow | undefined): void {
  if (to === focused) return
  const before = focused
  focused = to
  before?.emit('blur')
  to?.emit('focus')
}
