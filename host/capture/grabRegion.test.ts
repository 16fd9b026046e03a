/*
 * Checks the arithmetic of `cutOut` with a fake picture whose `crop` returns the rectangle it was
 * given.
 */
import type { NativeImage } from 'electron'
import { expect, test } from 'vitest'
import { cutOut } from './grabRegion'

const region = { x: 400, y: 100, width: 100, height: 50 }

// For the upright screen the scale is max(0.5, 2) = 2, so x is 400 * 2 - (2000 - 500) / 2 = 50.
test.each([
  ['of the same size', { width: 1000, height: 500 }, region],
  ['with more pixels', { width: 2000, height: 1000 }, { x: 800, y: 200, width: 200, height: 100 }],
  [
    'of an upright screen',
    { width: 500, height: 1000 },
    { x: 50, y: 200, width: 200, height: 100 },
  ],
])('a region is cut out of a picture %s where the user saw it', (_case, size, expected) => {
  const picture = { getSize: () => size, crop: (part: object) => part } as unknown as NativeImage
  expect(cutOut(picture, region, { width: 1000, height: 500 })).toEqual(expected)
})
