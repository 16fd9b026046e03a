import type { BigIntStats } from 'node:fs'
import { lstat, realpath } from 'node:fs/promises'
import { resolve } from 'node:path'
import { hasCode } from '../errors'
import { checkFolder } from './checkFolder'
import { isSameFile } from './sameFile'

/** Folder that a window was opened on, with its inode in case another one takes its path. */
export type BoundFolder =
  | { state: 'ready'; path: string; status: BigIntStats }
  | { state: 'missing' | 'error'; path: string }

export async function bindFolder(dir: string): Promise<BoundFolder> {
  const path = resolve(dir)
  if ((await checkFolder(path)) === 'silent') return { state: 'error', path }
  try {
    const real = await realpath(path)
    const status = await lstat(real, { bigint: true })
    return status.isDirectory() ? { state: 'ready', path: real, status } : { state: 'error', path }
  } catch (error) {
    return { state: hasCode(error, 'ENOENT') ? 'missing' : 'error', path }
  }
}

/** False once the folder has been replaced, renamed or removed. */
export async function stillMatches(folder: BoundFolder): Promise<boolean> {
  if (folder.state !== 'ready') return false
  const status = await lstat(folder.path, { bigint: true }).catch(() => undefined)
  return status?.isDirectory() === true && isSameFile(status, folder.status)
}
