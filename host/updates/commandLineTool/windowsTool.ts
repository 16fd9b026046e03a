import { copyFile, mkdir, rm, rmdir } from 'node:fs/promises'
import { join, win32 } from 'node:path'
import { moveFile } from '../../files/moveFile'
import { log } from '../../log'
import { addToPath, removeFromPath } from './userPath'
import { announceUserPath, changeUserPath } from './userPathStore'

const stillRunning = 'qem.exe appears to be running; close qem terminals and try again.'
const foundLater =
  'New terminals find the command after you have signed out of Windows and in again.'
const stagingName = 'qem-staging.exe'

/** Replaces the installed command. Fails while it is running, as Windows then locks the file. */
export async function replaceCommand(tool: string, folder: string): Promise<string> {
  const command = join(folder, 'qem.exe')
  const staging = join(folder, stagingName)
  await mkdir(folder, { recursive: true })
  await copyFile(tool, staging)
  try {
    await moveFile(staging, command)
  } catch {
    await rm(staging, { force: true })
    throw new Error(stillRunning)
  }
  return command
}

export async function removeCommand(folder: string): Promise<void> {
  try {
    await rm(join(folder, 'qem.exe'), { force: true })
  } catch {
    throw new Error(stillRunning)
  }
  await rm(join(folder, stagingName), { force: true }).catch(() => {})
  await rmdir(folder).catch(() => {})
}

export async function installOnWindows(tool: string, command: string): Promise<string> {
  const folder = win32.dirname(command)
  // Before the command itself, which counts as installed once it is there.
  const isAdded = await changeUserPath((path) => addToPath(path, folder))
  await replaceCommand(tool, folder)
  if (isAdded) {
    await announceUserPath().catch(() => {
      throw new Error(foundLater)
    })
  }
  return command
}

export async function removeOnWindows(command: string): Promise<void> {
  const folder = win32.dirname(command)
  await removeCommand(folder)
  await changeUserPath((path) => removeFromPath(path, folder)).catch((error: unknown) =>
    log.warn('The folder of the removed qem command stays on the search path:', error),
  )
}
