import { lstat, rm } from 'node:fs/promises'
import { isDeepStrictEqual } from 'node:util'
import type {
  MemoryEntry,
  MemoryEntryRef,
  MemoryPromote,
  MemorySave,
  OkOrError,
  SeenMemoryCategory,
} from '../../../bridge/records/files'
import { errorText } from '../../errors'
import { inOrder } from '../inOrder'
import { isSameFile } from '../sameFile'
import { categoryPath, readEntries, writeEntries } from './categoryFile'
import { words } from './format'

const enqueue = inOrder()

/** Returns errors instead of throwing them. */
async function change(work: () => Promise<void>): Promise<OkOrError> {
  try {
    await enqueue(work)
    return { ok: true }
  } catch (error) {
    return { ok: false, error: errorText(error) }
  }
}

/** Throws when the entry has moved, changed or gone since the user saw it. */
function findEntry(entries: readonly MemoryEntry[], { index, seen }: MemoryEntryRef): MemoryEntry {
  const entry = entries[index]
  if (!entry || entry.data !== seen) throw new Error('not-found')
  return entry
}

export const updateMemoryEntry = (save: MemorySave): Promise<OkOrError> =>
  change(async () => {
    const path = await categoryPath(save)
    const entries = await readEntries(path)
    const { tags } = findEntry(entries, save)
    const data = save.data.trim()
    if (!data) throw new Error('empty')
    const entry = { data, tags: save.tags?.flatMap(words) ?? tags }
    await writeEntries(path, entries.with(save.index, entry))
  })

export const deleteMemoryEntry = (ref: MemoryEntryRef): Promise<OkOrError> =>
  change(async () => {
    const path = await categoryPath(ref)
    const entries = await readEntries(path)
    findEntry(entries, ref)
    await writeEntries(path, entries.toSpliced(ref.index, 1))
  })

/** Refuses when the category has entries that the user hasn't seen yet. */
export const deleteMemoryCategory = (category: SeenMemoryCategory): Promise<OkOrError> =>
  change(async () => {
    const path = await categoryPath(category)
    const texts = (await readEntries(path)).map(({ data }) => data)
    if (!isDeepStrictEqual(texts, category.seen)) throw new Error('not-found')
    await rm(path)
  })

export const moveMemoryEntry = (move: MemoryPromote): Promise<OkOrError> =>
  change(async () => {
    const source = await categoryPath(move)
    const target = await categoryPath({ ...move, category: move.target })
    const entries = await readEntries(source)
    const entry = findEntry(entries, move)
    // Names that differ only in case may be the same file, which then needs no change.
    if (await isOneFile(source, target)) return

    const others = await readEntries(target)
    if (!others.some(({ data }) => data.trim() === entry.data.trim())) {
      await writeEntries(target, [...others, entry])
    }
    await writeEntries(source, entries.toSpliced(move.index, 1))
  })

async function isOneFile(one: string, other: string): Promise<boolean> {
  const [first, second] = await Promise.all(
    [one, other].map((path) => lstat(path, { bigint: true }).catch(() => undefined)),
  )
  return first !== undefined && second !== undefined && isSameFile(first, second)
}
