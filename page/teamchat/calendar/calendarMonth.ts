import { z } from 'zod'
import { callAqoTool } from '../../core/aqo/callAqoTool'
import { flag, listOf, number, text } from '../../core/aqo/fields'

const calendarItem = z.object({
  /** What kind of activity it is. */
  label: text,
  /** How often it happened. */
  n: number,
  details: listOf(text),
})

export type CalendarItem = z.output<typeof calendarItem>

const calendarPerson = z.object({
  uid: text,
  name: text,
  region: text,
  region_full: text,
  /** The place is that of an earlier day. */
  stale: flag,
  /** When the place was taken; the day of it when it is an earlier one. */
  at: text,
  last_hb: text,
  items: listOf(calendarItem),
})

/** What somebody did on a day, and where. */
export type CalendarPerson = z.output<typeof calendarPerson>

const calendarMonth = z.object({
  stats: z.object({ people: number }).catch({ people: 0 }),
  days: z.record(z.string(), listOf(calendarPerson)).catch({}),
  holidays: z.record(z.string(), z.object({ kind: text, name: text })).catch({}),
})

/** By day: who left a trace, and which days are no usual ones. */
export type CalendarMonth = z.output<typeof calendarMonth>

export const loadCalendarMonth = async (ym: string, conv: string): Promise<CalendarMonth> =>
  calendarMonth.parse((await callAqoTool('calendar.month', { ym, conv })) ?? {})
