import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { constants } from 'node:fs'
import { access, lstat } from 'node:fs/promises'
import { resolve, sep, win32 } from 'node:path'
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

/** Milliseconds that a look at a drive takes at most, and for which its result counts afterwards. */
const lookMs = 10_000
/** Whether drives answer, by the folders that were looked at. */
const looks = new Map<string, Promise<boolean>>()

/**
 * Throws if the drive of a path doesn't answer. To be called before accesses to the user's folders:
 * four of them to a network drive out of reach would stop all file access of the host, and a single
 * one keeps it from exiting. As each look starts a process, its result also counts for everything
 * inside the folder.
 */
export async function requireDrive(given: string): Promise<void> {
  const path = resolve(given)
  const known = [...looks].find(([seen]) => path === seen || path.startsWith(seen + sep))?.[1]
  const answers = known ?? drivesAnswer([path], startSilence(lookMs))
  if (!known) {
    looks.set(path, answers)
    void answers.then(() => setTimeout(() => looks.delete(path), lookMs).unref())
  }
  if (!(await answers)) throw new Error(`The drive of ${path} does not answer`)
}

const startSilence = (patienceMs: number) => delay(patienceMs, 'silent' as const, { ref: false })

/**
 * Looks at the paths in other processes. A thread of this one could wait forever, or for minutes on
 * Windows. It would hold up all other file access, and keep the application from exiting.
 */
async function drivesAnswer(paths: readonly string[], silence: Promise<unknown>): Promise<boolean> {
  const giveUp = new AbortController()
  const looks =
    process.platform === 'win32'
      ? onePerDrive(paths).map((path) => look('attrib.exe', [path], giveUp.signal))
      : // The dot makes `ls` follow a link, whose target may lie on another drive.
        [look('ls', ['-d', '--', ...paths.map((path) => `${path}/.`)], giveUp.signal)]
  const answered = Promise.all(looks).then(() => true)
  if ((await Promise.race([answered, silence])) === true) return true
  giveUp.abort()
  return false
}

/** Runs a program to its end, however it ends. Never rejects, even if it may not be started. */
async function look(program: string, args: string[], signal: AbortSignal): Promise<void> {
  const options = { stdio: 'ignore', windowsHide: true, signal, killSignal: 'SIGKILL' } as const
  try {
    await once(spawn(program, args, options), 'exit')
  } catch {}
}

/** Picks one path on each Windows drive, except the system's own drive, which always answers. */
function onePerDrive(paths: readonly string[]): string[] {
  const byDrive = new Map(paths.map((path) => [win32.parse(path).root.toLowerCase(), path]))
  byDrive.delete(`${process.env.SystemDrive ?? 'C:'}\\`.toLowerCase())
  return [...byDrive.values()]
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
