/** Entries of the Windows PATH variable, which are separated by ";". */

const entriesOf = (path: string): string[] => path.split(';').filter((entry) => entry.trim())

const spelling = (folder: string): string => folder.replace(/[\\/]+/g, '\\').toLowerCase()

const sameFolder = (folder: string): string => spelling(folder).replace(/\\$/, '')

export function addToPath(path: string, folder: string): string {
  const entries = entriesOf(path)
  const isThere = entries.some((entry) => sameFolder(entry) === sameFolder(folder))
  return isThere ? path : [...entries, folder].join(';')
}

/** Removes only the spelling that `addToPath` writes. One with a final "\" is the user's own. */
export function removeFromPath(path: string, folder: string): string {
  const entries = entriesOf(path)
  const kept = entries.filter((entry) => spelling(entry) !== spelling(folder))
  return kept.length === entries.length ? path : kept.join(';')
}
