import type { BrowserWindow } from 'electron'

interface ChatWindow {
  window: BrowserWindow
  /** True while the page loads and the backend starts. The window is still hidden. */
  isOpening: boolean
}

const chatWindows = new Map<number, ChatWindow>()

export function registerChatWindow(window: BrowserWindow): void {
  const { id } = window
  chatWindows.set(id, { window, isOpening: true })
  window.once('closed', () => chatWindows.delete(id))
}

/** From now on the window is included in `listChatWindows`. */
export function markChatWindowOpen({ id }: BrowserWindow): void {
  const chat = chatWindows.get(id)
  if (chat) chat.isOpening = false
}

export const isChatWindow = (window: BrowserWindow): boolean =>
  chatWindows.get(window.id)?.window === window

export const isOpeningChatWindow = (window: BrowserWindow): boolean =>
  isChatWindow(window) && chatWindows.get(window.id)?.isOpening === true

/** Open chat windows, oldest first. */
export const listChatWindows = (): BrowserWindow[] =>
  [...chatWindows.values()]
    .filter(({ window, isOpening }) => !isOpening && !window.isDestroyed())
    .map(({ window }) => window)
