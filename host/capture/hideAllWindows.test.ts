/*
 * Checks with fake windows that hiding goes on in rounds until no visible window is left.
 */
import { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { hideAllWindows } from './hideAllWindows'

/** On macOS a window is invisible while another one covers it. */
function fakeWindow(cover?: BrowserWindow): BrowserWindow {
  let isShown = true
  const window: Partial<BrowserWindow> = {
    isVisible: () => isShown && !cover?.isVisible(),
    isMinimized: () => false,
    isFullScreen: () => false,
    hide() {
      isShown = false
    },
  }
  return window as BrowserWindow
}

test('a window that another one has covered is hidden too', async () => {
  const front = fakeWindow()
  // This one reports itself invisible until `front` is hidden, so a single look at the windows
  // would miss it.
  const back = fakeWindow(front)
  vi.spyOn(BrowserWindow, 'getAllWindows').mockReturnValue([front, back])
  // Windows found in a later round are put before the earlier ones.
  expect(await hideAllWindows()).toEqual([back, front])
  expect(back.isVisible()).toBe(false)
})
