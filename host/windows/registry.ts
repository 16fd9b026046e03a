import type { BrowserWindow } from 'electron'

const chatWindows = new Map<number, BrowserWindow>()

export function registerChatWindow(window: BrowserWindow): void {
  const { id } = window
  chatWindows.set(id, window)
  window.once('closed', () => chatWindows.delete(id))
}

export const isChatWindow = (window: BrowserWindow): boolean =>
  chatWindows.get(window.id) === window

/** The open chat windows, oldest first. */
export const listChatWindows = (): BrowserWindow[] =>
  [...chatWindows.values()].filter((window) => !window.isDestroyed())
