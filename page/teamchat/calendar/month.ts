import { dayKey } from '../../core/localTime'

/** Formats a date's month as `YYYY-MM`. */
export const monthKey = (date: Date) => dayKey(date).slice(0, 7)

const partsOf = (month: string) => {
  const [year = 0, number = 1] = month.split('-').map(Number)
  return { year, index: number - 1 }
}

export function shiftMonth(month: string, delta: number): string {
  const { year, index } = partsOf(month)
  return monthKey(new Date(year, index + delta))
}

const daysInWeek = 7

/** The dates of a month in weeks that begin on Monday. Cells outside the month are undefined. */
export function monthGrid(month: string): (string | undefined)[][] {
  const { year, index } = partsOf(month)
  const leading = (new Date(year, index).getDay() + 6) % daysInWeek
  const days = new Date(year, index + 1, 0).getDate()
  return Array.from({ length: Math.ceil((leading + days) / daysInWeek) }, (_, week) =>
    Array.from({ length: daysInWeek }, (_, weekday) => {
      const day = week * daysInWeek + weekday - leading + 1
      return day >= 1 && day <= days ? dayKey(new Date(year, index, day)) : undefined
    }),
  )
}
