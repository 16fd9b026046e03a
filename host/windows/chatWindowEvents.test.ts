import { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { watchChatWindow } from './chatWindowEvents'
import { markChatWindowOpen, registerChatWindow } from './chatWindows'
import { isHidden } from './hideWindow'

// Windows without pages, so that no browser starts.
vi.mock('../../dev/desktop/browser', () => ({ openTarget: () => new Promise(() => {}) }))
vi.mock('../system/hasTrayIcon', () => ({ hasTrayIcon: () => true }))

test('a window really closes while the next one is still opening', () => {
  const old = new BrowserWindow()
  const next = new BrowserWindow()
  for (const window of [old, next]) {
    registerChatWindow(window)
    watchChatWindow(window)
  }
  markChatWindowOpen(old)
  old.close()
  next.close()
  expect([isHidden(old), isHidden(next)]).toEqual([false, true])
})
