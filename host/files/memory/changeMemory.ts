import { lstat, rm } from 'node:fs/promises'
import type {
  MemoryCategoryRef,
  MemoryEntry,
  MemoryEntryRef,
  MemoryPromote,
  MemorySave,
  OkOrError,
} from '../../../bridge/records/files'
import { errorText } from '../../errors'
import { inOrder } from '../inOrder'
import { isSameFile } from '../sameFile'
import { categoryPath, readEntries, writeEntries } from './categoryFile'
import { words } from './format'

const oneAfterAnother = inOrder()

/** A change answers with its failure instead of throwing it. */
async function change(work: () => Promise<void>): Promise<OkOrError> {
  try {
    await oneAfterAnother(work)
    return { ok: true }
  } catch (error) {
    return { ok: false, error: errorText(error) }
  }
}

function entryAt(entries: readonly MemoryEntry[], index: number): MemoryEntry {
  const entry = entries[index]
  if (!entry) throw new Error('not-found')
  return entry
}

export const updateMemoryEntry = (save: MemorySave): Promise<OkOrError> =>
  change(async () => {
    const path = await categoryPath(save)
    const entries = await readEntries(path)
    const { tags } = entryAt(entries, save.index)
    const data = save.data.trim()
    if (!data) throw new Error('empty')
    const entry = { data, tags: save.tags?.flatMap(words) ?? tags }
    await writeEntries(path, entries.with(save.index, entry))
  })

export const deleteMemoryEntry = (ref: MemoryEntryRef): Promise<OkOrError> =>
  change(async () => {
    const path = await categoryPath(ref)
    const entries = await readEntries(path)
    entryAt(entries, ref.index)
    await writeEntries(path, entries.toSpliced(ref.index, 1))
  })

export const deleteMemoryCategory = (ref: MemoryCategoryRef): Promise<OkOrError> =>
  change(async () => rm(await categoryPath(ref)))

export const moveMemoryEntry = (move: MemoryPromote): Promise<OkOrError> =>
  change(async () => {
    const source = await categoryPath(move)
    const target = await categoryPath({ ...move, category: move.target })
    const entries = await readEntries(source)
    const entry = entryAt(entries, move.index)
    // Two names that differ in case may be one file; the entry is then where it should be.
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
