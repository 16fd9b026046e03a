import { pickColour } from '../members/avatar'
import type { CalendarItem, CalendarPerson } from './loadCalendarMonth'

const palette = ['#1f4ed8', '#0f766e', '#b45309', '#7c3aed', '#be123c', '#4d7c0f'] as const

/** Colour that stands for a person throughout the calendar. */
export const dotOf = (uid: string) => pickColour(uid, palette)

/** Most active people first. */
export const sortByActivity = (people: readonly CalendarPerson[], locale: string) =>
  people.toSorted(
    (a, b) => b.items().length - a.items().length || a.name.localeCompare(b.name, locale),
  )

export const describeItem = ({ label, n }: CalendarItem) => (n > 1 ? `${label}×${n}` : label)
