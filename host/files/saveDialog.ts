import { writeFile } from 'node:fs/promises'
import {
  type BrowserWindow,
  dialog,
  type SaveDialogOptions,
  type SaveDialogReturnValue,
} from 'electron'
import { log } from '../log'

/** Path that the user last chose in each window's save dialog. */
const chosenPaths = new WeakMap<BrowserWindow, string>()

export async function chooseSavePath(
  sender: BrowserWindow,
  options: SaveDialogOptions,
): Promise<SaveDialogReturnValue> {
  const answer = await dialog.showSaveDialog(sender, options)
  if (!answer.canceled) chosenPaths.set(sender, answer.filePath)
  return answer
}

/** Writes to the path that the user chose in the save dialog; pages may write nowhere else. */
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
