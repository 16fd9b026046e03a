/** A name and a value that are being edited, such as an HTTP header. */
export interface KeyValueRow {
  key: string
  value: string
  /** Whether the row has changed since the form was opened. */
  isEdited: boolean
  /** The row as it was before the mask for its stored value was cleared. */
  masked?: KeyValueRow
}

export const noRow: KeyValueRow = { key: '', value: '', isEdited: false }

/** Ignores case, as HTTP header names do. */
const isSameName = (one: string, other: string) =>
  one.trim().toLowerCase() === other.trim().toLowerCase()

export interface RowFault {
  kind: 'bothRequired' | 'noSpaces' | 'duplicate'
  marks: readonly ('key' | 'value')[]
}

/** Returns why a row can't be added, and which of its fields to mark. */
export function findRowFault(
  others: readonly KeyValueRow[],
  { key, value }: KeyValueRow,
): RowFault | undefined {
  const marks = (['key', 'value'] as const).filter((part) => !{ key, value }[part].trim())
  if (marks.length > 0) return { kind: 'bothRequired', marks }
  if (/\s/.test(key.trim())) return { kind: 'noSpaces', marks: ['key'] }
  if (others.some((row) => isSameName(row.key, key))) return { kind: 'duplicate', marks: ['key'] }
  return undefined
}

/** The row to add for a typed one. Copied names often have a blank at an end. */
export const toNewRow = ({ key, value }: KeyValueRow): KeyValueRow => ({
  key: key.trim(),
  value,
  isEdited: true,
})

/** Like `findRowFault`, for a row that is still being typed: an empty one has no fault. */
export const findTypedFault = (others: readonly KeyValueRow[], typed: KeyValueRow) =>
  typed.key || typed.value ? findRowFault(others, typed) : undefined

/** Rows whose name repeats that of an earlier row. */
export const findRepeated = (rows: readonly KeyValueRow[]): readonly KeyValueRow[] =>
  rows.filter(
    ({ key }, index) => key && rows.slice(0, index).some((earlier) => isSameName(earlier.key, key)),
  )

/** Renames a row. Returns the same row if the name contains blanks, other than at its ends. */
export function renameRow(row: KeyValueRow, typed: string): KeyValueRow {
  const key = typed.trim()
  return /\s/.test(key) || key === row.key ? row : { ...row, key, isEdited: true }
}
