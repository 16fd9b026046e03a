import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/** Joins class names; of two that set the same style, the later one wins. */
export const cn = (...classes: ClassValue[]) => twMerge(clsx(classes))
