import type { CalendarPerson } from './loadCalendarMonth'

/** Most active people first. */
export const sortByActivity = (people: readonly CalendarPerson[], locale: string) =>
  people.toSorted(
    (a, b) => b.items().length - a.items().length || a.name.localeCompare(b.name, locale),
  )
