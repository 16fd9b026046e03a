import type { MemoryCategory, MemoryCategoryRef } from '../../../../bridge/records/files'

const pendingEnd = '_candidates'
/** The agent gets these whole, however long they are. */
const wholeCategories = ['habits', 'open_loops', 'preferences']
const longestWhole = 6000

/** What the agent wants to remember once the user agrees. */
export const isPending = ({ name }: MemoryCategory) => name.endsWith(pendingEnd)

/** Where an accepted entry goes. */
export const targetOf = ({ name }: MemoryCategory) => name.slice(0, -pendingEnd.length)

/** Of a long category the agent gets only the newest entries by itself. */
export const isIndexed = ({ name, chars }: MemoryCategory) =>
  chars > longestWhole && !wholeCategories.includes(name)

export const keyOf = ({ name, isGlobal }: Pick<MemoryCategory, 'name' | 'isGlobal'>) =>
  `${isGlobal ? 'g' : 'l'}:${name}`

export const keyOfRef = ({ category, isGlobal }: MemoryCategoryRef) =>
  keyOf({ name: category, isGlobal })

export const countEntries = (categories: readonly MemoryCategory[]) =>
  categories.reduce((sum, { entries }) => sum + entries.length, 0)

/** An entry in its editor. */
export interface EditedEntry {
  category: MemoryCategoryRef
  index: number
  /** Its text when the editor was opened. */
  seen: string
  text: string
}

export const isOf = ({ name, isGlobal }: MemoryCategory, { category }: EditedEntry) =>
  category.category === name && category.isGlobal === isGlobal

/**
 * Where the edited entry stands now. It may have moved since the editor was opened; undefined when
 * it has changed or gone.
 */
export function findEdited({ entries }: MemoryCategory, { index, seen }: EditedEntry) {
  if (entries[index]?.data === seen) return index
  const place = entries.findIndex(({ data }) => data === seen)
  return place < 0 ? undefined : place
}

/** Keeps a place for the editor, also when the category has gone meanwhile. */
export function withEdited(
  categories: readonly MemoryCategory[],
  isGlobal: boolean,
  edited: EditedEntry | undefined,
): readonly MemoryCategory[] {
  if (!edited || edited.category.isGlobal !== isGlobal) return categories
  if (categories.some((category) => isOf(category, edited))) return categories
  return [...categories, { name: edited.category.category, isGlobal, entries: [], chars: 0 }]
}
