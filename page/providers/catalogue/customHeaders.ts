import type { MessageDescriptor } from 'react-intl'
import { customProviderFormMessages as messages } from './messages'

/** An HTTP header as it is being typed. */
export interface CustomHeaderRow {
  key: string
  value: string
}

export const noHeader: CustomHeaderRow = { key: '', value: '' }

type Rows = readonly CustomHeaderRow[]

/** Names of headers are the same in any case. */
const isSameName = (one: string, other: string) =>
  one.trim().toLowerCase() === other.trim().toLowerCase()

export interface HeaderFault {
  message: MessageDescriptor
  marks: readonly (keyof CustomHeaderRow)[]
}

/** Why a header can't join the others, and which of its fields is to blame. */
export function findHeaderFault(
  rows: Rows,
  { key, value }: CustomHeaderRow,
): HeaderFault | undefined {
  const empty = [
    ...(key.trim() ? [] : ['key' as const]),
    ...(value.trim() ? [] : ['value' as const]),
  ]
  if (empty.length > 0) return { message: messages.headerBothRequired, marks: empty }
  if (/\s/.test(key)) return { message: messages.headerNoSpaces, marks: ['key'] }
  if (rows.some((row) => isSameName(row.key, key)))
    return { message: messages.headerDuplicate, marks: ['key'] }
  return undefined
}

/** Leaves the rows as they are when the name is not a possible one. */
export function renameHeader(rows: Rows, renamed: CustomHeaderRow, key: string): Rows {
  const isTaken = rows.some((row) => row !== renamed && key.trim() && isSameName(row.key, key))
  if (/\s/.test(key) || isTaken) return rows
  return rows.map((row) => (row === renamed ? { ...row, key } : row))
}

/** Includes the header that was typed but not added, when it is a possible one. */
export function headersToSend(rows: Rows, typed: CustomHeaderRow): Record<string, string> {
  const all = findHeaderFault(rows, typed) ? rows : [...rows, typed]
  const pairs = all.map(({ key, value }) => [key.trim(), value.trim()] as const)
  return Object.fromEntries(pairs.filter(([key, value]) => key && value))
}
