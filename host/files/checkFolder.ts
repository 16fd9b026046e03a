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
  const silence = startSilence(patienceMs)
  return (await drivesAnswer([path], silence)) ? Promise.race([stateOf(path), silence]) : 'silent'
}

/**
 * Checks several paths. Usually one process looks at all of them, because starting one blocks the
 * host for some milliseconds. If it doesn't answer, each path gets a process and another chance.
 */
export async function checkFolders(
  paths: readonly string[],
  patienceMs: number,
): Promise<FolderState[]> {
  const silence = startSilence(patienceMs)
  const allAnswer = await drivesAnswer(paths, silence)
  return Promise.all(
    paths.map((path) =>
      allAnswer ? Promise.race([stateOf(path), silence]) : checkFolder(path, patienceMs),
    ),
  )
}

const startSilence = (patienceMs: number) => delay(patienceMs, 'silent' as const, { ref: false })

/**
 * Looks at the paths in another process. A thread of this one could wait forever, and would keep the
 * application from exiting.
 */
async function drivesAnswer(paths: readonly string[], silence: Promise<unknown>): Promise<boolean> {
  // Windows gives up on a drive by itself.
  if (process.platform === 'win32') return true
  // The dot makes `ls` follow a link, whose target may lie on another drive.
  const look = spawn('ls', ['-d', '--', ...paths.map((path) => `${path}/.`)], { stdio: 'ignore' })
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
