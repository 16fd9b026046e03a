import { constants } from 'node:fs'
import { stat } from 'node:fs/promises'
import { homedir } from 'node:os'
import { extname, join } from 'node:path'
import { type BrowserWindow, dialog } from 'electron'
import type { ReadFileResult } from '../../bridge/records/files'
import { getQemConfigDir } from '../backend/configYaml'
import { hasCode } from '../errors'
import { withFile } from './withFile'

export async function selectRecipeFile(parent: BrowserWindow): Promise<ReadFileResult | null> {
  const { canceled, filePaths } = await dialog.showOpenDialog(parent, {
    title: 'Select a recipe',
    properties: ['openFile'],
    filters: [{ name: 'YAML recipes', extensions: ['yaml', 'yml'] }],
    defaultPath: await recipeFolder(),
  })
  return canceled || !filePaths[0] ? null : readSelectedRecipe(filePaths[0])
}

async function recipeFolder(): Promise<string> {
  const folder = join(getQemConfigDir(), 'recipes')
  const exists = await stat(folder).then(
    (status) => status.isDirectory(),
    () => false,
  )
  return exists ? folder : homedir()
}

async function readSelectedRecipe(filePath: string): Promise<ReadFileResult> {
  const refuse = (error: string | null) => ({ file: '', filePath, error, found: false })
  if (!/^\.ya?ml$/i.test(extname(filePath))) {
    return refuse('The selected recipe must be a YAML file')
  }
  try {
    // Without O_NONBLOCK, opening a named pipe would wait until another program writes to it.
    return await withFile(filePath, constants.O_RDONLY | constants.O_NONBLOCK, async (file) =>
      (await file.stat()).isFile()
        ? { file: await file.readFile('utf8'), filePath, error: null, found: true }
        : refuse('The selected recipe is not a regular file'),
    )
  } catch (error) {
    return refuse(hasCode(error, 'ENOENT') ? null : 'Unable to read the selected recipe')
  }
}
