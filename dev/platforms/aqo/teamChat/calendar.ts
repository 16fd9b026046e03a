/*
 * Makes up the month view of a team from a group's members. `calendar.month` walks through the
 * days of the requested month and derives people, regions and work items from the day number, so
 * the same month and members give the same result. Days without people get no entry, and the
 * statistics are counted from the finished days.
 */
import type { Group } from './groups'
import type { Tool } from './teamChat'

interface Person {
  uid: string
  name: string
  region: string
  region_full: string
  stale: boolean
  at: string
  last_hb: string
  items: { label: string; n: number; details: string[] }[]
}

const places = [
  ['Shanghai', 'Shanghai, Pudong'],
  ['Singapore', 'Singapore, Tanjong Pagar'],
  ['', ''],
]
const works = [
  {
    label: 'Follow-up',
    n: 2,
    details: ['Called the customer', 'Agreed on a date', '图片', '图片'],
  },
  { label: 'Milestone', n: 1, details: ['Half of the trucks are fitted'] },
  {
    label: 'Messages',
    n: 7,
    details: ['One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'].map(
      (n) => `${n} for the team`,
    ),
  },
]

/** Generates a calendar in which nobody works on Sundays and the team's size varies by day. */
export function createCalendar(groups: readonly Group[]): Record<string, Tool> {
  return {
    'calendar.month': ({ ym, conv }) => {
      // An unknown `conv` falls back to the first group.
      const members = groups.find(({ id }) => id === conv)?.members ?? groups[0]?.members ?? []
      const month = String(ym)
      const [year = 0, number = 1] = month.split('-').map(Number)
      const days: Record<string, Person[]> = {}
      // Day 0 of the following month is the last day of this one: for 2025-03, `new Date(2025, 3,
      // 0)` is 31 March, because months count from 0.
      for (let day = 1; day <= new Date(year, number, 0).getDate(); day++) {
        const date = `${month}-${String(day).padStart(2, '0')}`
        // Asks for 3, 1, 4, 2 and 0 people on days 1 to 5 and then repeats; a smaller team gives
        // fewer.
        const people = members.slice(0, (day * 3) % 5)
        if (new Date(year, number - 1, day).getDay() === 0 || people.length === 0) continue
        days[date] = people.map(({ uid, name }, index) => {
          const [region = '', region_full = ''] = places[(day + index) % places.length] ?? []
          const stale = index === 1
          return {
            uid,
            name,
            region,
            region_full,
            stale,
            at: stale ? `${month}-01` : '18:04',
            last_hb: index === 0 ? '18:20' : '',
            items: works.slice(0, (day + index) % 4),
          }
        })
      }
      return {
        stats: {
          people: new Set(Object.values(days).flatMap((d) => d.map(({ uid }) => uid))).size,
        },
        days,
        holidays: {
          [`${month}-01`]: { kind: 'off', name: 'Founders’ day' },
          [`${month}-09`]: { kind: 'work', name: 'for the 1st' },
        },
      }
    },
  }
}
