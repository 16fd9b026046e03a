import { access, stat } from 'node:fs/promises'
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
  if (!status.isDirectory()) {
    shell.showItemInFolder(path)
    return { success: true }
  }
  const error = await openBySystem(path)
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
  const error = await openBySystem(path)
  if (error) log.error('Error opening directory in explorer:', error)
  return !error
}

/** The system's reason for not opening a path, or an empty text. */
const openBySystem = (path: string): Promise<string> => shell.openPath(path).catch(errorText)
