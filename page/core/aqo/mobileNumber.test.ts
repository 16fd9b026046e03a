import { expect, test } from 'vitest'
import { isMobileNumber, normalizeMobileNumber } from './mobileNumber'

test.each([
  [' 138 0000-0001 ', '13800000001'],
  ['+86 138 0000 0001', '13800000001'],
  ['\u202a0086（138）00000001\u202c', '13800000001'],
  // Begins with 86, but has no country code.
  ['8613800', '8613800'],
  ['+44 7700 900123', undefined],
  ['1380000000x', undefined],
])('the number typed as "%s" is taken as %s', (typed, expected) => {
  const phone = normalizeMobileNumber(typed)
  if (expected === undefined) expect(isMobileNumber(phone)).toBe(false)
  else expect(phone).toBe(expected)
})
