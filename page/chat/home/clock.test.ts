import { expect, test } from 'vitest'
import { formatClockTime } from './clock'

test.each([
  ['en', '2:05', 'PM', false],
  ['de', '14:05', '', false],
  ['zh-TW', '2:05', '下午', true],
])('the clock in %s shows %s %s', (locale, time, meridiem, startsWithMeridiem) => {
  const clock = formatClockTime(new Date(2026, 0, 5, 14, 5), locale)
  expect(clock).toEqual({ time, meridiem, startsWithMeridiem })
})
