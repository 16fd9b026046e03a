import { expect, test } from 'vitest'
import { cascadeWindows, startBounds } from './windowBounds'

const screens = [{ x: 0, y: 25, width: 1920, height: 1055 }]

test('a window opens where the last one was', () => {
  const last = { x: 40, y: 50, width: 1300, height: 900 }
  expect(startBounds(last, screens)).toEqual(last)
})

test('a window that was too small gets the usual size', () => {
  expect(startBounds({ x: 40, y: 50, width: 1000, height: 700 }, screens)).toEqual({
    x: 40,
    y: 50,
    width: 1280,
    height: 860,
  })
})

test.each([
  ['whose screen is gone', 2000, 50],
  ['of which only a corner can be seen', 1900, 50],
  ['whose title bar is below the screen', 40, 1070],
  ['whose title bar is above the screen', 40, -800],
])('a window %s opens where the system puts it', (_case, x, y) => {
  const size = { width: 1300, height: 900 }
  expect(startBounds({ x, y, ...size }, screens)).toEqual(size)
})

test('windows with identical bounds are moved apart, but never off the screen', () => {
  const screens = [{ x: 0, y: 0, width: 1920, height: 1080 }]
  const at = (x: number, y: number) => ({ x, y, width: 1280, height: 860 })
  const apart = [at(0, 0), at(30, 30), at(60, 60), at(300, 0)]
  expect(cascadeWindows([at(0, 0), at(0, 0), at(0, 0), at(300, 0)], screens)).toEqual(apart)
  expect(cascadeWindows(apart, screens)).toEqual(apart)
  expect(cascadeWindows([at(0, 1050), at(0, 1050)], screens)).toEqual([at(0, 1050), at(0, 1050)])
})
