import { useState } from 'react'
import type { MemoryCategory, MemoryCategoryRef } from '../../../../bridge/records/files'

/** The memory entry that is being edited. */
export interface EditedEntry {
  category: MemoryCategoryRef
  index: number
  /** The entry's text when the editor was opened. */
  seen: string
  text: string
}

export const containsEdited = ({ name, isGlobal }: MemoryCategory, { category }: EditedEntry) =>
  category.category === name && category.isGlobal === isGlobal

/**
 * Current index of the edited entry, which may have moved since the editor was opened. Undefined
 * when it was changed or deleted.
 */
export function findEdited({ entries }: MemoryCategory, { index, seen }: EditedEntry) {
  if (entries[index]?.data === seen) return index
  const place = entries.findIndex(({ data }) => data === seen)
  return place < 0 ? undefined : place
}

/** Adds an empty category for the edited entry if its own was deleted, so that the editor stays. */
export function withEditedCategory(
  categories: readonly MemoryCategory[],
  isGlobal: boolean,
  edited: EditedEntry | undefined,
): readonly MemoryCategory[] {
  if (!edited || edited.category.isGlobal !== isGlobal) return categories
  if (categories.some((category) => containsEdited(category, edited))) return categories
  return [...categories, { name: edited.category.category, isGlobal, entries: [], chars: 0 }]
}

/** Unsaved text, which survives leaving the screen. */
let unsaved: EditedEntry | undefined

/** The entry that is being edited; at most one is. */
export function useEditedEntry() {
  const [edited, setEdited] = useState(unsaved)
  function edit(next: EditedEntry | undefined) {
    unsaved = next?.text === next?.seen ? undefined : next
    setEdited(next)
  }
  return [edited, edit] as const
}
