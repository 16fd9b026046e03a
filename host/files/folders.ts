import { mkdir, readdir } from 'node:fs/promises'
import { hasCode } from '../errors'
import { log } from '../log'
import { requireDrive } from './checkFolder'
import { expandHomePath } from './homePath'

export async function ensureDirectory(path: string): Promise<boolean> {
  try {
    await mkdir(expandHomePath(path), { recursive: true })
    return true
  } catch (error) {
    log.error('Error creating directory:', error)
    return false
  }
}

/** `most` limits the result, because a page would freeze over a huge list. */
export async function listFiles(
  folder: string,
  suffix = '',
  most = Number.POSITIVE_INFINITY,
): Promise<string[]> {
  try {
    const path = expandHomePath(folder)
    await requireDrive(path)
    const names = (await readdir(path)).filter((name) => name.endsWith(suffix))
    return names.length > most ? names.sort().slice(0, most) : names
  } catch (error) {
    // Not an error: pages call this to find out whether a path is a folder.
    const isNoFolder = hasCode(error, 'ENOTDIR') || hasCode(error, 'ENOENT')
    if (!isNoFolder) log.error('Error listing files:', error)
    return []
  }
}
