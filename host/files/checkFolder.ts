import { spawn } from 'node:child_process'
import { constants } from 'node:fs'
import { access, lstat } from 'node:fs/promises'
import { setTimeout as delay } from 'node:timers/promises'

/** "silent": its drive doesn't answer, for instance a network drive that is out of reach. */
type FolderState = 'folder' | 'link' | 'other' | 'unreadable' | 'silent'

/** Enough for a disk that must spin up first. */
const usualPatienceMs = 20_000

/** Checks a path without following links. Waits a limited time, unlike the system itself. */
export async function checkFolder(
  path: string,
  patienceMs = usualPatienceMs,
): Promise<FolderState> {
  const silence = delay(patienceMs, 'silent' as const, { ref: false })
  // Windows gives up on a drive by itself.
  const mayBlock = process.platform !== 'win32'
  if (mayBlock && !(await driveAnswers(path, silence))) return 'silent'
  return Promise.race([stateOf(path), silence])
}

/**
 * Looks at the path in another process. A thread of this one could wait forever, and would keep the
 * application from exiting.
 */
async function driveAnswers(path: string, silence: Promise<unknown>): Promise<boolean> {
  const look = spawn('ls', ['-d', '--', path], { stdio: 'ignore' })
  const answered = new Promise<true>((resolve) => {
    look.once('exit', () => resolve(true)).once('error', () => resolve(true))
  })
  if ((await Promise.race([answered, silence])) === true) return true
  look.kill('SIGKILL')
  return false
}

/** A folder that the user may not enter counts as unreadable: no backend could start there. */
async function stateOf(path: string): Promise<FolderState> {
  try {
    const status = await lstat(path)
    if (status.isSymbolicLink()) return 'link'
    if (!status.isDirectory()) return 'other'
    await access(path, constants.X_OK)
    return 'folder'
  } catch {
    return 'unreadable'
  }
}
