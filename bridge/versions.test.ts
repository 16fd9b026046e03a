import { expect, test } from 'vitest'
import { compareSemver, isNewerVersion } from './versions'

test.each([
  ['1.10.0', '1.9.9', true],
  ['1.9.9', '1.10.0', false],
  ['1.2', '1.2.0', false],
  ['1.2.0.1', '1.2', true],
  ['1.2.3-beta', '1.2.2', true],
  ['1.2.3-beta', '1.2.3', false],
])('%s is newer than %s: %s', (a, b, expected) => {
  expect(isNewerVersion(a, b)).toBe(expected)
})

test.each([
  ['1.5.0-beta.2', '1.5.0', -1],
  ['1.5.0', '1.5.0-beta.2', 1],
  ['1.5.0-beta.2', '1.5.0-beta.1', 1],
  ['v1.5.0', ' 1.5.0 ', 0],
  ['1.10.0', '1.9.0', 1],
  ['1.5', '1.4.0', undefined],
])('%s compared with %s gives %s', (a, b, expected) => {
  expect(compareSemver(a, b)).toBe(expected)
})
