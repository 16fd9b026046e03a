/** Most frequent first. `custom` is for expressions that fit no other period. */
export const cronPeriods = [
  'minute',
  'hour',
  'day',
  'week',
  'month',
  'quarter',
  'year',
  'custom',
] as const
export type CronPeriod = (typeof cronPeriods)[number]
