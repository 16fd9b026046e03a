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
