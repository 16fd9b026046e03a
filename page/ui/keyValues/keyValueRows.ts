/** A named value as it is being typed, such as an HTTP header. */
export interface KeyValueRow {
  key: string
  value: string
  /** Changed since the form was opened. */
  isEdited: boolean
}

export const noRow: KeyValueRow = { key: '', value: '', isEdited: false }

/** Names of headers are the same in any case. */
const isSameName = (one: string, other: string) =>
  one.trim().toLowerCase() === other.trim().toLowerCase()

export interface RowFault {
  kind: 'bothRequired' | 'noSpaces' | 'duplicate'
  marks: readonly ('key' | 'value')[]
}

/** Why a row can't join the others, and which of its fields is to blame. */
export function findRowFault(
  others: readonly KeyValueRow[],
  { key, value }: KeyValueRow,
): RowFault | undefined {
  const marks = (['key', 'value'] as const).filter((part) => !{ key, value }[part].trim())
  if (marks.length > 0) return { kind: 'bothRequired', marks }
  if (/\s/.test(key)) return { kind: 'noSpaces', marks: ['key'] }
  if (others.some((row) => isSameName(row.key, key))) return { kind: 'duplicate', marks: ['key'] }
  return undefined
}

/** The rows whose name an earlier one has already. */
export const findRepeated = (rows: readonly KeyValueRow[]): readonly KeyValueRow[] =>
  rows.filter(
    ({ key }, index) => key && rows.slice(0, index).some((earlier) => isSameName(earlier.key, key)),
  )

/** Leaves the row as it is when the name is not a possible one. */
export const renameRow = (row: KeyValueRow, key: string): KeyValueRow =>
  /\s/.test(key) ? row : { ...row, key, isEdited: true }
