import { accessSync, constants } from 'node:fs'
import { delimiter, isAbsolute, join } from 'node:path'

/** Searches PATH, unless the command is an absolute path. */
export function isInstalled(command: string): boolean {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const places = isAbsolute(command) ? [command] : folders.map((folder) => join(folder, command))
  return places.some((place) => {
    try {
      accessSync(place, constants.X_OK)
      return true
    } catch {
      return false
    }
  })
}
