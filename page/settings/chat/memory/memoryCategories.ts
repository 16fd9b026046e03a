import type { MemoryCategory, MemoryCategoryRef } from '../../../../bridge/records/files'

const pendingEnd = '_candidates'
/** The agent gets all entries of these categories, however long they are. */
const neverIndexed = ['habits', 'open_loops', 'preferences']
const indexedAboveCharacters = 6000

/** Whether the category holds proposals that wait for the user's approval. */
export const isPending = ({ name }: MemoryCategory) => name.endsWith(pendingEnd)

/** Name of the category that accepted proposals move to. */
export const targetOf = ({ name }: MemoryCategory) => name.slice(0, -pendingEnd.length)

/** Whether the category is so long that the agent automatically gets only its newest entries. */
export const isIndexed = ({ name, chars }: MemoryCategory) =>
  chars > indexedAboveCharacters && !neverIndexed.includes(name)

export const keyOf = ({ name, isGlobal }: Pick<MemoryCategory, 'name' | 'isGlobal'>) =>
  `${isGlobal ? 'g' : 'l'}:${name}`

export const keyOfRef = ({ category, isGlobal }: MemoryCategoryRef) =>
  keyOf({ name: category, isGlobal })

export const countEntries = (categories: readonly MemoryCategory[]) =>
  categories.reduce((sum, { entries }) => sum + entries.length, 0)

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
