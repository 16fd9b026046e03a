import { expect, test } from 'vitest'
import { formatElapsedClock } from './elapsed'

test.each([
  [59, '00:59'],
  [3599, '59:59'],
  [3600, '1:00:00'],
  [36_061, '10:01:01'],
])('%i seconds read %s', (seconds, clock) => {
  expect(formatElapsedClock(seconds)).toBe(clock)
})
