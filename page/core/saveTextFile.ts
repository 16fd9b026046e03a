import type { SaveDialogOptions } from '../../bridge/records/files'

/**
 * Writes a text to the file that the user chooses. Resolves to its path, or to nothing if the user
 * cancels the dialog.
 */
export async function saveTextFile(
  text: string,
  options: SaveDialogOptions,
): Promise<string | undefined> {
  const { canceled, filePath } = await hostBridge.showSaveDialog(options)
  if (canceled || !filePath) return undefined
  if (!(await hostBridge.writeFile(filePath, text))) throw new Error(`${filePath} can't be written`)
  return filePath
}
