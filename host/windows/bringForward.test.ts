import { expect, test } from 'vitest'
import { pickPreferredWindow } from './bringForward'

const window = (name: string, state: '' | 'gone' | 'hidden' | 'minimized') => ({
  name,
  isDestroyed: () => state === 'gone',
  isVisible: () => state === '' || state === 'minimized',
  isMinimized: () => state === 'minimized',
})

test.each([
  ['a visible one', [window('a', 'minimized'), window('b', ''), window('c', '')], 'b'],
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
