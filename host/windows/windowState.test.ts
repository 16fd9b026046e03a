import { expect, test } from 'vitest'
import { startBounds } from './windowState'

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

test('a window whose screen is gone opens where the system puts it', () => {
  const last = { x: 2000, y: 50, width: 1300, height: 900 }
  expect(startBounds(last, screens)).toEqual({ width: 1300, height: 900 })
})
