import { realpath, stat } from 'node:fs/promises'
import { extname, normalize } from 'node:path'
import { shell } from 'electron'
import type { OkOrError, SuccessOrError } from '../../bridge/records/files'
import { errorText } from '../errors'
import { log } from '../log'
import { requireDrive } from './checkFolder'
import { expandHomePath, isPath } from './homePath'

/** Shows a folder, or a file within its folder, in the system's file manager. */
export async function revealLocalPath(given: string): Promise<SuccessOrError> {
  if (!isPath(given)) return { success: false, error: 'Empty path' }
  const path = expandHomePath(given.trim())
  const exists = await requireDrive(path)
    .then(() => stat(path))
    .catch(() => undefined)
  const error = exists ? await openFolder(path) : 'not-found'
  return error ? { success: false, error } : { success: true }
}

/** File types that are safe to open. Opening others could run them as a program. */
const readable = /\.(png|jpe?g|gif|webp|bmp|heic|log|txt|out|err|md|csv|jsonl?)$/i

/** Opens a file in its default application. One that might be a program is only shown. */
export async function openLocalFile(given: string): Promise<OkOrError> {
  if (!isPath(given)) return { ok: false, error: 'Empty path' }
  const path = given.startsWith('~/') ? expandHomePath(given) : given
  const real = await requireDrive(path)
    .then(() => realpath(path))
    .catch(() => undefined)
  if (!real) return { ok: false, error: 'not-found' }
  const error = readable.test(real) ? await openBySystem(path) : showInFolder(path)
  return error ? { ok: false, error } : { ok: true }
}

export async function openDirectoryInExplorer(path: string): Promise<boolean> {
  const error = await openFolder(path)
  if (error) log.error('Error opening directory in explorer:', error)
  return !error
}

/**
 * Returns an error message, empty on success. A file is only shown in its folder, because opening
 * it could run it. So is a macOS folder with an extension, which may be an application.
 */
async function openFolder(path: string): Promise<string> {
  const problem = await requireDrive(path).catch(errorText)
  if (problem) return problem
  const real = await realpath(path).catch(() => path)
  const isFile = (await stat(real).catch(() => undefined))?.isDirectory() === false
  const mayStart = isFile || (process.platform === 'darwin' && extname(real) !== '')
  return mayStart ? showInFolder(path) : openBySystem(path)
}

function showInFolder(path: string): string {
  // On Windows, a path with forward slashes would show nothing.
  shell.showItemInFolder(normalize(path))
  return ''
}

const openBySystem = (path: string): Promise<string> => shell.openPath(path).catch(errorText)
