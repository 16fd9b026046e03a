import { writeFile } from 'node:fs/promises'
import {
  type BrowserWindow,
  dialog,
  type SaveDialogOptions,
  type SaveDialogReturnValue,
} from 'electron'
import { log } from '../log'

/** Where the user of a window has just chosen to save something. */
const chosenPaths = new WeakMap<BrowserWindow, string>()

export async function chooseSavePath(
  sender: BrowserWindow,
  options: SaveDialogOptions,
): Promise<SaveDialogReturnValue> {
  const answer = await dialog.showSaveDialog(sender, options)
  if (!answer.canceled) chosenPaths.set(sender, answer.filePath)
  return answer
}

/** Writes what the user wanted to save. Pages reach no other file. */
export async function writeChosenFile(
  sender: BrowserWindow,
  path: string,
  text: string,
): Promise<boolean> {
  try {
    if (chosenPaths.get(sender) !== path) throw new Error(`Nobody chose to save to ${path}`)
    await writeFile(path, text)
    chosenPaths.delete(sender)
    return true
  } catch (error) {
    log.error('Error writing to file:', error)
    return false
  }
}
