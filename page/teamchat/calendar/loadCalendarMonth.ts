import { z } from 'zod'
import { callAqoTool } from '../../core/aqo/callAqoTool'
import { flag, listOf, number, onDemand, text } from '../../core/aqo/fields'

const calendarItem = z.object({
  /** Kind of activity. */
  label: text,
  /** How often the activity happened on that day. */
  n: number,
  details: listOf(text),
})

export type CalendarItem = z.output<typeof calendarItem>

const calendarPerson = z.object({
  uid: text,
  name: text,
  region: text,
  region_full: text,
  /** The location is from an earlier day. */
  stale: flag,
  /** Time of the location; only the date when it is from an earlier day. */
  at: text,
  last_hb: text,
  /** A month of a large team has tens of thousands of activities, and few of them are shown. */
  items: onDemand(listOf(calendarItem)),
})

/** A person's activities and location on one day. */
export type CalendarPerson = z.output<typeof calendarPerson>

const calendarMonth = z.object({
  stats: z.object({ people: number }).catch({ people: 0 }),
  days: z.record(z.string(), listOf(calendarPerson)).catch({}),
  holidays: z.record(z.string(), z.object({ kind: text, name: text })).catch({}),
})

/** Active people and special days (holidays, extra working days) of a month, by date. */
export type CalendarMonth = z.output<typeof calendarMonth>

export const loadCalendarMonth = async (ym: string, conv: string): Promise<CalendarMonth> =>
  calendarMonth.parse((await callAqoTool('calendar.month', { ym, conv })) ?? {})
