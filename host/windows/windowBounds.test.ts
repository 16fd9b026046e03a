import { type Display, screen } from 'electron'
import { expect, test, vi } from 'vitest'
import { cascadeWindows, keepOnScreen, startBounds } from './windowBounds'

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

const laptop = { x: 0, y: 0, width: 1280, height: 672 }
const beside = { x: 1280, y: 0, width: 1920, height: 1040 }

test.each([
  ['larger than the screen', { x: 0, y: 0, width: 1280, height: 860 }, laptop],
  ['with its title bar above the screen', { x: 0, y: -94, width: 1280, height: 860 }, laptop],
  [
    'that reaches below the screen',
    { ...laptop, y: 90, height: 600 },
    { ...laptop, y: 72, height: 600 },
  ],
  ['across two screens', { x: 200, y: 50, width: 2400, height: 900 }, undefined],
])('a new window %s is shown as a whole', (_case, bounds, expected) => {
  const displays = [laptop, beside].map((workArea) => ({ workArea }) as Display)
  vi.spyOn(screen, 'getAllDisplays').mockReturnValue(displays)
  vi.spyOn(screen, 'getDisplayMatching').mockReturnValue({ workArea: laptop } as Display)
  const setBounds = vi.fn()
  keepOnScreen({ getBounds: () => bounds, setBounds })
  expect(setBounds.mock.lastCall?.[0]).toEqual(expected)
})

test('windows with identical bounds are moved apart, but never off the screen', () => {
  const screens = [{ x: 0, y: 0, width: 1920, height: 1080 }]
  const at = (x: number, y: number) => ({ x, y, width: 1280, height: 860 })
  const apart = [at(0, 0), at(30, 30), at(60, 60), at(300, 0)]
  expect(cascadeWindows([at(0, 0), at(0, 0), at(0, 0), at(300, 0)], screens)).toEqual(apart)
  expect(cascadeWindows(apart, screens)).toEqual(apart)
  expect(cascadeWindows([at(0, 1050), at(0, 1050)], screens)).toEqual([at(0, 1050), at(0, 1050)])
})
