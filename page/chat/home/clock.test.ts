import { expect, test } from 'vitest'
import { formatClockTime } from './clock'

test.each([
  ['en', '2:05', 'PM'],
  ['de', '14:05', ''],
  ['zh-TW', '2:05', '下午'],
])('the clock reads %s %s %s', (locale, time, meridiem) => {
  expect(formatClockTime(new Date(2026, 0, 5, 14, 5), locale)).toEqual({ time, meridiem })
})
