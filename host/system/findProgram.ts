import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

/** First of these programs that is on the search path. */
export function findProgram<Name extends string>(names: readonly Name[]): Name | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean)
  return names.find((name) => folders.some((folder) => isProgram(join(folder, name))))
}

/** Whether there is a file that may be run. */
export function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
