import { EventEmitter } from 'node:events'
import { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { hideWindow } from './hideWindow'

// Windows without pages, so that no browser starts.
vi.mock('../../dev/desktop/browser', () => ({ openTarget: () => new Promise(() => {}) }))

test('on macOS a window leaves full screen before it hides', () => {
  const window = Object.assign(new EventEmitter(), {
    isFullScreen: () => true,
    setFullScreen: vi.fn(),
    hide: vi.fn(),
  })
  hideWindow(window as unknown as BrowserWindow, 'darwin')
  expect(window.setFullScreen).toHaveBeenCalledWith(false)
  expect(window.hide).not.toHaveBeenCalled()
  window.emit('leave-full-screen')
  expect(window.hide).toHaveBeenCalledOnce()
})

test('a hidden window gives up the focus, else screen readers go on reading it', () => {
  const window = new BrowserWindow()
  expect(window.isFocused()).toBe(true)
  hideWindow(window)
  expect(BrowserWindow.getFocusedWindow()).toBeNull()
})
