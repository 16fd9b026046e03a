/*
 * Checks when schedule expressions match and that malformed ones are refused.
 */
import { expect, test } from 'vitest'
import { parseCron } from './cron'

// 2026-03-01 is a Sunday.
test.each([
  ['0 30 9 * * *', '2026-03-01T09:30:00', true],
  ['0 30 9 * * *', '2026-03-01T09:30:01', false],
  ['30 9 * * *', '2026-03-01T09:30:00', true],
  ['0 */15 * * * *', '2026-03-01T09:45:00', true],
  ['0 5/15 * * * *', '2026-03-01T09:50:00', true],
  ['0 5/15 * * * *', '2026-03-01T09:45:00', false],
  ['0 0 9 * * MON-FRI', '2026-03-01T09:00:00', false],
  ['0 0 9 * * 7', '2026-03-01T09:00:00', true],
  ['0 0 9 ? mar,apr 0', '2026-03-01T09:00:00', true],
  ['0 0 9 15 * SUN', '2026-03-01T09:00:00', true],
  ['0 0 9 15 * *', '2026-03-01T09:00:00', false],
])('%s at %s: %s', (cron, moment, due) => {
  // A date string with a time but no zone is read as local time, which parseCron matches too, so
  // the cases do not hinge on UTC.
  expect(parseCron(cron)(new Date(moment))).toBe(due)
})

test.each(['', '* * *', '0 60 * * * *', '0 0 9 * * FUNDAY', '0 */0 * * * *', '0 9-5 * * * *'])(
  'refuses "%s"',
  (cron) => {
    // Each message the parser throws contains this word.
    expect(() => parseCron(cron)).toThrow(/schedule/)
  },
)
