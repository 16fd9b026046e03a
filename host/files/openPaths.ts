import { access, realpath, stat } from 'node:fs/promises'
import { extname } from 'node:path'
import { shell } from 'electron'
import type { OkOrError, SuccessOrError } from '../../bridge/records/files'
import { errorText } from '../errors'
import { log } from '../log'
import { expandHomePath, isPath } from './homePath'

/** Shows a folder, or a file within its folder, in the system's file manager. */
export async function revealLocalPath(given: string): Promise<SuccessOrError> {
  if (!isPath(given)) return { success: false, error: 'Empty path' }
  const path = expandHomePath(given.trim())
  const status = await stat(path).catch(() => undefined)
  if (!status) return { success: false, error: 'not-found' }
  const error = status.isDirectory() ? await openFolder(path) : showInFolder(path)
  return error ? { success: false, error } : { success: true }
}

export async function openLocalFile(path: string): Promise<OkOrError> {
  if (!isPath(path)) return { ok: false, error: 'Empty path' }
  const exists = await access(path).then(
    () => true,
    () => false,
  )
  const error = exists ? await openBySystem(path) : 'not-found'
  return error ? { ok: false, error } : { ok: true }
}

export async function openDirectoryInExplorer(path: string): Promise<boolean> {
  const error = await openFolder(path)
  if (error) log.error('Error opening directory in explorer:', error)
  return !error
}

/**
 * Like the other ways to open something it answers the reason for a failure, or an empty text. On
 * macOS an application is a folder with an ending, and to open it is to start it.
 */
async function openFolder(path: string): Promise<string> {
  const real = await realpath(path).catch(() => path)
  return process.platform === 'darwin' && extname(real) ? showInFolder(path) : openBySystem(path)
}

function showInFolder(path: string): string {
  shell.showItemInFolder(path)
  return ''
}

const openBySystem = (path: string): Promise<string> => shell.openPath(path).catch(errorText)
