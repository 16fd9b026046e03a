import { stat } from 'node:fs/promises'
import { homedir } from 'node:os'
import { dirname } from 'node:path'
import {
  type BrowserWindow,
  dialog,
  type OpenDialogOptions,
  type OpenDialogReturnValue,
} from 'electron'
import type { PickedFile } from '../../bridge/records/files'
import { errorText } from '../errors'
import { log } from '../log'
import { expandHomePath } from './homePath'
import { readRegularFile } from './readRegularFile'

/*
 * Each dialog gets a parent window: without one it would open behind a window that is always on
 * top.
 */

export const chooseDirectory = (parent: BrowserWindow): Promise<OpenDialogReturnValue> =>
  dialog.showOpenDialog(parent, {
    properties: ['openDirectory', 'createDirectory'],
    defaultPath: homedir(),
  })

export async function selectFileOrDirectory(
  parent: BrowserWindow,
  startPath?: string,
): Promise<string | null> {
  const { canceled, filePaths } = await dialog.showOpenDialog(parent, {
    // Only macOS has a dialog that selects both.
    properties: process.platform === 'darwin' ? ['openFile', 'openDirectory'] : ['openFile'],
    defaultPath: startPath ? await folderOf(expandHomePath(startPath)) : homedir(),
  })
  return canceled ? null : (filePaths[0] ?? null)
}

async function folderOf(path: string): Promise<string> {
  try {
    return (await stat(path)).isDirectory() ? path : dirname(path)
  } catch {
    log.warn(`Default path does not exist: ${path}, falling back to home directory`)
    return homedir()
  }
}

export const selectImportSessionFile = (parent: BrowserWindow): Promise<PickedFile | null> =>
  pickTextFile(parent, {
    title: 'Import session',
    properties: ['openFile', 'showHiddenFiles'],
    filters: [
      { name: 'Session files', extensions: ['json', 'jsonl'] },
      { name: 'All files', extensions: ['*'] },
    ],
  })

export const selectSkillFile = (parent: BrowserWindow): Promise<PickedFile | null> =>
  pickTextFile(parent, {
    title: 'Import skill',
    properties: ['openFile'],
    filters: [
      { name: 'Skill export files', extensions: ['skill.json', 'json'] },
      { name: 'Skill markdown', extensions: ['md'] },
      { name: 'All files', extensions: ['*'] },
    ],
  })

async function pickTextFile(
  parent: BrowserWindow,
  options: OpenDialogOptions,
): Promise<PickedFile | null> {
  const { canceled, filePaths } = await dialog.showOpenDialog(parent, {
    ...options,
    defaultPath: homedir(),
  })
  const filePath = filePaths[0]
  if (canceled || !filePath) return null
  try {
    return { filePath, contents: (await readRegularFile(filePath)).toString() }
  } catch (error) {
    return { filePath, contents: '', error: errorText(error) }
  }
}
