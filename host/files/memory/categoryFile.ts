import { readFile, rm } from 'node:fs/promises'
import { homedir } from 'node:os'
import { join } from 'node:path'
import type { MemoryCategoryRef, MemoryEntry } from '../../../bridge/records/files'
import { hasCode } from '../../errors'
import { replaceFile } from '../replaceFile'
import { formatEntries, parseEntries } from './format'

/** The user's own memory lies where the backend looks for it too. */
export function globalFolder(): string {
  const { APPDATA, XDG_CONFIG_HOME } = process.env
  if (process.platform === 'win32') {
    const roaming = APPDATA || join(homedir(), 'AppData', 'Roaming')
    return join(roaming, 'Velmont', 'qem', 'config', 'memory')
  }
  return join(XDG_CONFIG_HOME || join(homedir(), '.config'), 'qem', 'memory')
}

export const localFolder = (workingDir: string) => join(workingDir.trim() || '.', '.qem', 'memory')

export const isCategoryName = (name: unknown): name is string =>
  typeof name === 'string' && !/^(|\*|\.|\.\.)$|[/\\:]/.test(name)

export function categoryPath({ isGlobal, workingDir, category }: MemoryCategoryRef): string {
  if (!isCategoryName(category)) throw new Error('invalid-category')
  return join(isGlobal ? globalFolder() : localFolder(workingDir), `${category}.txt`)
}

export async function readEntries(path: string): Promise<MemoryEntry[]> {
  try {
    return parseEntries(await readFile(path, 'utf8'))
  } catch (error) {
    if (hasCode(error, 'ENOENT')) return []
    throw error
  }
}

/** A category without entries has no file. */
export const writeEntries = (path: string, entries: readonly MemoryEntry[]): Promise<void> =>
  entries.length === 0 ? rm(path, { force: true }) : replaceFile(path, formatEntries(entries))
