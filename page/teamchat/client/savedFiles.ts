import { z } from 'zod'

const storageKey = 'qem.im.fileStates'

const savedFile = z.object({ status: z.literal('done'), name: z.string(), path: z.string() })

/** A file of a message that lies on this computer now. */
export type SavedFile = z.output<typeof savedFile>

const isSaved = (value: unknown): value is SavedFile => savedFile.safeParse(value).success

/** By the key of their message. All windows share them. */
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

/** Changes one entry, and leaves those that other windows have written. */
export function storeSavedFile(key: string, file: SavedFile | undefined) {
  const { [key]: _old, ...others } = readSavedFiles()
  try {
    localStorage.setItem(storageKey, JSON.stringify(file ? { ...others, [key]: file } : others))
  } catch {
    // Without room the file is only known until the window closes.
  }
}

/** Tells of files that other windows have saved. */
export function onFilesSavedElsewhere(listener: () => void) {
  window.addEventListener('storage', ({ key }) => key === storageKey && listener())
}
