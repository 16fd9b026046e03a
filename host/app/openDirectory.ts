import { lstat, realpath } from 'node:fs/promises'
import { homedir } from 'node:os'
import { basename, dirname } from 'node:path'
import { dialog, Notification, type OpenDialogOptions, type OpenDialogReturnValue } from 'electron'
import { checkFolder } from '../files/checkFolder'
import { addRecentDir } from '../files/recentDirs'
import { log } from '../log'
import { findDialogParent } from '../windows/askAboveChat'
import { createMainWindow } from '../windows/createMainWindow'
import { showWindow } from '../windows/windowBounds'
import { getWindowConfig } from '../windows/windowConfig'

/** Folders whose window is opening. */
const opening = new Map<string, ReturnType<typeof createMainWindow>>()

/** When several files are dropped on the dock icon, the system passes on one after the other. */
function openOneWindow(dir: string) {
  const window = opening.get(dir) ?? createMainWindow({ dir }).finally(() => opening.delete(dir))
  opening.set(dir, window)
  return window
}

/** Opens a chat window on a folder, or on the folder of a file. False when that failed. */
export async function openPathAsWorkingDir(path: string): Promise<boolean> {
  if (!path) return false
  try {
    const dir = await folderOf(path)
    await addRecentDir(dir)
    const window = await openOneWindow(dir)
    if (window) showWindow(window)
    window?.focus()
    window?.moveTop()
    return true
  } catch (error) {
    log.error('Failed to handle file open:', error)
    new Notification({ title: 'Qem', body: `Could not open directory: ${basename(path)}` }).show()
    return false
  }
}

/** Lets the user choose a folder and opens a chat window on it. */
export async function promptOpenDirectory(): Promise<OpenDialogReturnValue> {
  const chat = findDialogParent()
  const options: OpenDialogOptions = {
    properties: ['openFile', 'openDirectory', 'createDirectory'],
    defaultPath: await usableFolder(chat && getWindowConfig(chat).QEM_WORKING_DIR),
  }
  // Looked up again, because the chat may have been closed meanwhile.
  const parent = findDialogParent()
  const answer = parent
    ? await dialog.showOpenDialog(parent, options)
    : await dialog.showOpenDialog(options)
  const [chosen] = answer.filePaths
  if (answer.canceled || !chosen) return answer

  const dir = await folderOf(chosen).catch(() => {
    log.warn('Could not stat selected path, using parent directory')
    return dirname(chosen)
  })
  await addRecentDir(dir)
  await createMainWindow({ dir })
  return answer
}

/** Milliseconds that the dialog waits for the drive of the window's folder. */
const patienceMs = 2000

/** Initial folder of the dialog. The window's own one may lie on a remote backend's machine. */
async function usableFolder(dir: string | undefined): Promise<string> {
  if (!dir) return homedir()
  const state = await checkFolder(dir, patienceMs)
  if (state === 'folder') return dir
  log.warn(
    `Current working directory not accessible (${state}): ${dir}, falling back to home directory`,
  )
  return homedir()
}

/** Returns a folder itself, and the folder of a file. A link stands for what it leads to. */
async function folderOf(path: string): Promise<string> {
  const status = await lstat(path)
  // Only of links: on Windows this turns a mapped drive into `\\server\…`, where `cmd.exe` can't work.
  if (status.isSymbolicLink()) return folderOf(await realpath(path))
  return status.isDirectory() ? path : dirname(path)
}
