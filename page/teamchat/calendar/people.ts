import { pickColour } from '../members/avatar'
import type { CalendarItem } from './loadCalendarMonth'

const palette = ['#1f4ed8', '#0f766e', '#b45309', '#7c3aed', '#be123c', '#4d7c0f'] as const

/** Colour that stands for a person throughout the calendar. */
export const dotOf = (uid: string) => pickColour(uid, palette)

export const describeItem = ({ label, n }: CalendarItem) => (n > 1 ? `${label}×${n}` : label)
