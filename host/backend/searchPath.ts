import { posix, win32 } from 'node:path'

/**
 * Joins this process's search path with that of a new terminal.
 *
 * On Windows a new terminal has what was installed since this process started, so that is appended.
 * On macOS and Linux the user's own tools come before the system's, as in the terminal. Folders that
 * only this process has come first: they were activated where it was started (`nvm use`).
 */
export function searchPath(host: string, terminal: string, platform: NodeJS.Platform): string {
  const { delimiter } = platform === 'win32' ? win32 : posix
  const foldersOf = (path: string) => path.split(delimiter).filter(Boolean)
  const key = (folder: string) => (platform === 'win32' ? folder.toLowerCase() : folder)
  const without = (folders: string[], others: string[]) => {
    const known = new Set(others.map(key))
    return folders.filter((folder) => !known.has(key(folder)))
  }

  const own = foldersOf(host)
  const shells = foldersOf(terminal)
  const added = without(shells, own)
  // If the terminal adds nothing, this process was probably started from one: its order is kept.
  const ownFirst = platform === 'win32' || added.length === 0
  const folders = ownFirst ? [...own, ...added] : [...without(own, shells), ...shells]
  return [...new Set(folders)].join(delimiter)
}
