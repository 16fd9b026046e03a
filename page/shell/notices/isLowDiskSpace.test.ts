import { expect, test } from 'vitest'
import { formatBytes, isLowDiskSpace } from './isLowDiskSpace'

const gb = 1e9

test.each([
  [900 * 2 ** 20, 2000 * gb, true],
  [30 * gb, 1000 * gb, false],
  [15 * gb, 1000 * gb, true],
  [15 * gb, 0, false],
  [-1, 1000 * gb, false],
])('%d free bytes of %d are too few: %s', (free, total, isLow) => {
  expect(isLowDiskSpace(free, total)).toBe(isLow)
})

test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1536, '1.5 KB'],
  [150 * 2 ** 30, '150 GB'],
  [2 ** 52, '4096 TB'],
  [Number.NaN, '0 B'],
])('%d bytes show as %s', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text)
})
