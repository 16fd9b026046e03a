import { readFile, stat } from 'node:fs/promises'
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

export const chooseDirectory = (): Promise<OpenDialogReturnValue> =>
  dialog.showOpenDialog({
    properties: ['openDirectory', 'createDirectory'],
    defaultPath: homedir(),
  })

export async function selectFileOrDirectory(startPath?: string): Promise<string | null> {
  const { canceled, filePaths } = await dialog.showOpenDialog({
    // Only macOS has a dialog for both.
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

export const selectImportSessionFile = (): Promise<PickedFile | null> =>
  pickTextFile({
    title: 'Import session',
    properties: ['openFile', 'showHiddenFiles'],
    filters: [
      { name: 'Session files', extensions: ['json', 'jsonl'] },
      { name: 'All files', extensions: ['*'] },
    ],
  })

export const selectSkillFile = (parent: BrowserWindow): Promise<PickedFile | null> =>
  pickTextFile(
    {
      title: 'Import skill',
      properties: ['openFile'],
      filters: [
        { name: 'Skill export files', extensions: ['skill.json', 'json'] },
        { name: 'Skill markdown', extensions: ['md'] },
        { name: 'All files', extensions: ['*'] },
      ],
    },
    parent,
  )

async function pickTextFile(
  options: OpenDialogOptions,
  parent?: BrowserWindow,
): Promise<PickedFile | null> {
  const atHome = { ...options, defaultPath: homedir() }
  const { canceled, filePaths } = parent
    ? await dialog.showOpenDialog(parent, atHome)
    : await dialog.showOpenDialog(atHome)
  const filePath = filePaths[0]
  if (canceled || !filePath) return null
  try {
    return { filePath, contents: await readFile(filePath, 'utf8') }
  } catch (error) {
    return { filePath, contents: '', error: errorText(error) }
  }
}
