import { z } from 'zod'

const storageKey = 'qem.im.fileStates'

const savedFile = z.object({ status: z.literal('done'), name: z.string(), path: z.string() })

/** A message's file that is saved on this computer. */
export type SavedFile = z.output<typeof savedFile>

const isSaved = (value: unknown): value is SavedFile => savedFile.safeParse(value).success

/** Saved files by `messageKey`, shared by all windows. */
export function readSavedFiles(): Record<string, SavedFile> {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(storageKey) ?? '{}')
    const entries = Object.entries(z.looseObject({}).parse(stored))
    return Object.fromEntries(
      entries.filter((entry): entry is [string, SavedFile] => isSaved(entry[1])),
    )
  } catch {
    return {}
  }
}

/** Changes one entry and keeps those that other windows have written. */
export function storeSavedFile(key: string, file: SavedFile | undefined) {
  const { [key]: _old, ...others } = readSavedFiles()
  try {
    localStorage.setItem(storageKey, JSON.stringify(file ? { ...others, [key]: file } : others))
  } catch {
    // With the storage full, the file is known only until the window closes.
  }
}

/** Calls `listener` when another window has saved a file. */
export function onFilesSavedElsewhere(listener: () => void) {
  window.addEventListener('storage', ({ key }) => key === storageKey && listener())
}
