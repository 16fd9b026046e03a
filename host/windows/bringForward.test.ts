import type { BrowserWindow } from 'electron'
import { expect, test } from 'vitest'
import { pickPreferredWindow } from './bringForward'
import { hideWindow } from './hideWindow'

function window(name: string, state: '' | 'covered' | 'gone' | 'hidden' | 'minimized') {
  const fake = {
    name,
    isDestroyed: () => state === 'gone',
    isVisible: () => state === '' || state === 'minimized',
    isMinimized: () => state === 'minimized',
    isFullScreen: () => false,
    hide() {},
    once() {},
  }
  if (state === 'hidden') hideWindow(fake as unknown as BrowserWindow)
  return fake
}

test.each([
  ['a visible one', [window('a', 'minimized'), window('b', ''), window('c', '')], 'b'],
  ['one behind other applications', [window('a', 'minimized'), window('b', 'covered')], 'b'],
  [
    'a minimized one',
    [window('a', 'hidden'), window('b', 'minimized'), window('c', 'hidden')],
    'b',
  ],
  ['the newest', [window('a', 'hidden'), window('b', 'hidden'), window('c', 'gone')], 'b'],
  ['none', [window('a', 'gone')], undefined],
])('the preferred window is %s', (_case, windows, expected) => {
  expect(pickPreferredWindow(windows)?.name).toBe(expected)
})
