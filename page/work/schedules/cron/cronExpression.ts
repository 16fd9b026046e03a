import { type CronPeriod, cronPeriods } from './cronPeriods'
import { defaultCron } from './defaultCron'

interface CronFields {
  second: string
  minute: string
  /** 0 to 23. */
  hour: string
  dayOfMonth: string
  month: string
  /** Sunday is 0. */
  dayOfWeek: string
}

/** State of the schedule picker, from which the expression is built. */
export interface CronSchedule extends CronFields {
  period: CronPeriod
  /** First month of the year with a quarterly run, 1 to 3. */
  quarterStartMonth: string
  customText: string
}

const quarters: Partial<Record<string, { months: string; lastDay: number }>> = {
  1: { months: '1,4,7,10', lastDay: 30 },
  2: { months: '2,5,8,11', lastDay: 28 },
  3: { months: '3,6,9,12', lastDay: 30 },
}
export const quarterStartMonths = Object.keys(quarters)

type DaySettings = Pick<CronSchedule, 'period' | 'month' | 'quarterStartMonth'>

/** Highest day on which the schedule runs in every chosen month, at least in leap years. */
export function getLastDay({ period, month, quarterStartMonth }: DaySettings): number {
  if (period === 'quarter') return quarters[quarterStartMonth]?.lastDay ?? 28
  const leapYear = 2024
  return period === 'year' ? new Date(leapYear, Number(month), 0).getDate() : 31
}

export const isValidDay = (schedule: DaySettings & Pick<CronFields, 'dayOfMonth'>): boolean =>
  isBetween(schedule.dayOfMonth, 1, getLastDay(schedule))

export function buildCronExpression(schedule: CronSchedule): string {
  const { period, hour, dayOfWeek, month, quarterStartMonth } = schedule
  // An empty field would leave five fields, which would be read as another time.
  const second = schedule.second || '0'
  const minute = schedule.minute || '0'
  const time = `${second} ${minute} ${hour}`
  const day = isValidDay(schedule) ? schedule.dayOfMonth : '0'
  const expressions: Record<CronPeriod, string> = {
    minute: `${second} * * * * *`,
    hour: `${second} ${minute} * * * *`,
    day: `${time} * * *`,
    week: `${time} * * ${dayOfWeek}`,
    month: `${time} ${day} * *`,
    quarter: `${time} ${day} ${quarters[quarterStartMonth]?.months} *`,
    year: `${time} ${day} ${month} *`,
    custom: schedule.customText,
  }
  return expressions[period]
}

const isBetween = (field: string, from: number, to: number) =>
  /^\d+$/.test(field) && Number(field) >= from && Number(field) <= to

/** Reads the settings for all periods from the fields. Unsuitable values become defaults. */
function readSettings(fields: readonly string[]) {
  const [second = '', minute = '', hour = '', dayOfMonth = '', month = '', dayOfWeek = ''] = fields
  const number = (field: string, from: number, to: number, fallback: string) =>
    isBetween(field, from, to) ? String(Number(field)) : fallback
  return {
    second: isBetween(second, 0, 59) ? second : '0',
    minute: isBetween(minute, 0, 59) ? minute : '0',
    hour: number(hour, 0, 23, '14'),
    dayOfMonth: number(dayOfMonth, 1, 31, '1'),
    month: number(month, 1, 12, '1'),
    dayOfWeek: number(dayOfWeek, 0, 6, '1'),
    quarterStartMonth: quarterStartMonths.find((start) => quarters[start]?.months === month) ?? '1',
  }
}

/**
 * Reads an expression into the picker's settings. A period only matches if it reproduces the
 * expression exactly, so that opening and saving a schedule never changes it.
 */
export function readCronSchedule(text: string): CronSchedule {
  const customText = text.trim() ? text : defaultCron
  const fields = customText.trim().split(/\s+/)
  // The picker's periods need all six fields, beginning with the seconds.
  const isComplete = fields.length === 6
  const settings = { ...readSettings(isComplete ? fields : defaultCron.split(' ')), customText }
  const period = cronPeriods.find(
    (period) => isComplete && buildCronExpression({ ...settings, period }) === fields.join(' '),
  )
  return { ...settings, period: period ?? 'custom' }
}

/** Applies a change. Switching to `custom` starts with the expression of the previous settings. */
export function changeCronSchedule(
  schedule: CronSchedule,
  change: Partial<CronSchedule>,
): CronSchedule {
  const next = { ...schedule, ...change }
  if (next.period === 'custom' && schedule.period !== 'custom')
    next.customText = buildCronExpression(schedule)
  const lastDay = getLastDay(next)
  return Number(next.dayOfMonth) > lastDay ? { ...next, dayOfMonth: String(lastDay) } : next
}

export const hour12To24 = (hour: number, isPm: boolean): number =>
  hour === 12 ? (isPm ? 12 : 0) : hour + (isPm ? 12 : 0)

export function hour24To12(hour: number): { hour: number; isPm: boolean } {
  const isPm = hour >= 12
  return { hour: hour === 0 ? 12 : hour > 12 ? hour - 12 : hour, isPm }
}
