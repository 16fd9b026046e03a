/*
 * Checks the cron logic without any rendering: reading an expression into settings, changing them,
 * and building the expression again. The central rule is that an expression which is only opened
 * comes back unchanged, whichever period it is read as. Hour conversion between the two clocks is
 * tested on its own.
 */
import { expect, test } from 'vitest'
import {
  buildCronExpression,
  type CronSchedule,
  changeCronSchedule,
  hour12To24,
  hour24To12,
  readCronSchedule,
} from './cronExpression'
import type { CronPeriod } from './cronPeriods'

// A leading zero is kept in the minute, so "05" still fits a day. Hours and months lose theirs
// when read, so "09" would come back as "9" and has to be custom.
test.each<[cron: string, period: CronPeriod]>([
  ['10 * * * * *', 'minute'],
  ['0 5 * * * *', 'hour'],
  ['0 0 14 * * *', 'day'],
  ['15 05 0 * * *', 'day'],
  ['0 30 9 * * 1', 'week'],
  ['0 0 12 15 * *', 'month'],
  ['0 0 12 30 1,4,7,10 *', 'quarter'],
  ['0 0 12 28 2,5,8,11 *', 'quarter'],
  ['0 0 12 29 2 *', 'year'],
  // Expressions that the fields of no period could reproduce exactly.
  ['0 0 12 29 2,5,8,11 *', 'custom'],
  ['0 0 12 30 2 *', 'custom'],
  ['0 0 14 * 6 *', 'custom'],
  ['0 0 14 * * 7', 'custom'],
  ['0 0 09 * * *', 'custom'],
  ['0 0 12 15 06 *', 'custom'],
  ['0 0 12 15 6 1', 'custom'],
  ['*/10 * * * * *', 'custom'],
  ['0 0 9-17 * * *', 'custom'],
  ['0 0 14 * * 1-5', 'custom'],
  ['0 0 14 * * MON', 'custom'],
  ['0 0 0 0 * *', 'custom'],
  ['0 61 9 * * *', 'custom'],
  ['30 9 * * 1', 'custom'],
  ['rubbish', 'custom'],
])('%s is read as %s and rebuilt unchanged', (cron, period) => {
  const schedule = readCronSchedule(cron)
  // Custom returns its text as it is, so for those rows this is the check that counts.
  expect(schedule.period).toBe(period)
  expect(buildCronExpression(schedule)).toBe(cron)
})

test.each<[why: string, from: string, changes: Partial<CronSchedule>[], cron: string]>([
  ['another hour keeps the rest', '0 30 9 * * 1', [{ hour: '10' }], '0 30 10 * * 1'],
  ['custom keeps the expression', '0 30 9 * * 1', [{ period: 'custom' }], '0 30 9 * * 1'],
  ['a new schedule', '', [], '0 0 14 * * *'],
  ['other periods drop steps', '*/10 * */2 * * *', [{ period: 'day' }], '0 0 14 * * *'],
  ['the month caps the day', '0 0 9 31 1 *', [{ month: '2' }, { month: '3' }], '0 0 9 29 3 *'],
  ['the quarter caps the day', '0 0 9 31 * *', [{ period: 'quarter' }], '0 0 9 30 1,4,7,10 *'],
  ['an empty day becomes 0', '0 0 9 31 * *', [{ dayOfMonth: '' }], '0 0 9 0 * *'],
  ['an empty minute becomes 0', '0 5 * * * *', [{ minute: '' }], '0 0 * * * *'],
])('%s', (_why, from, changes, cron) => {
  expect(buildCronExpression(changes.reduce(changeCronSchedule, readCronSchedule(from)))).toBe(cron)
})

test('hours convert between the 24-hour and the 12-hour clock', () => {
  const hours = Array.from({ length: 24 }, (_, hour) => hour)
  const shown = hours.map(hour24To12)
  // Midnight and noon both show as 12 and differ only in `isPm`; midnight comes first.
  expect(shown.filter(({ hour }) => hour === 12)).toEqual([
    { hour: 12, isPm: false },
    { hour: 12, isPm: true },
  ])
  // Converting all 24 hours there and back also proves that no two of them look the same.
  expect(shown.map(({ hour, isPm }) => hour12To24(hour, isPm))).toEqual(hours)
})
