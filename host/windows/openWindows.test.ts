import { expect, test } from 'vitest'
import { pickPreferredWindow, spreadOut } from './openWindows'

const window = (name: string, state: '' | 'gone' | 'hidden' | 'minimized') => ({
  name,
  isDestroyed: () => state === 'gone',
  isVisible: () => state === '' || state === 'minimized',
  isMinimized: () => state === 'minimized',
})

test.each([
  ['one in sight', [window('a', 'minimized'), window('b', ''), window('c', '')], 'b'],
  [
    'a minimized one',
    [window('a', 'hidden'), window('b', 'minimized'), window('c', 'hidden')],
    'b',
  ],
  ['the last', [window('a', 'hidden'), window('b', 'hidden'), window('c', 'gone')], 'b'],
  ['none', [window('a', 'gone')], undefined],
])('the preferred window is %s', (_case, windows, expected) => {
  expect(pickPreferredWindow(windows)?.name).toBe(expected)
})

test('windows that lie on one another are spread out once, and none leaves the screen', () => {
  const screens = [{ x: 0, y: 0, width: 1920, height: 1080 }]
  const at = (x: number, y: number) => ({ x, y, width: 1280, height: 860 })
  const apart = [at(0, 0), at(30, 30), at(60, 60), at(300, 0)]
  expect(spreadOut([at(0, 0), at(0, 0), at(0, 0), at(300, 0)], screens)).toEqual(apart)
  expect(spreadOut(apart, screens)).toEqual(apart)
  expect(spreadOut([at(0, 1050), at(0, 1050)], screens)).toEqual([at(0, 1050), at(0, 1050)])
})
