import { EventEmitter } from 'node:events'
import type { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { hideWindow } from './hideWindow'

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
