import { type BigIntStats, constants } from 'node:fs'
import { type FileHandle, lstat, realpath } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ReadFileResult } from '../../bridge/records/files'
import { hasCode } from '../errors'
import { type BoundFolder, bindFolder, stillMatches } from './boundFolder'
import { requireDrive } from './checkFolder'
import { decodeText } from './decodeText'
import { isSameFile } from './sameFile'
import { withFile } from './withFile'
import { writeAt } from './writeAt'

/*
 * Hints go to the agent unchecked. A window may therefore access only the `.qemhints` in the folder
 * it was opened on, never through a symbolic link, and not after the folder was replaced. All
 * checks are repeated once the file is open, against races. (Windows has no O_NOFOLLOW; undefined
 * counts as no flag.)
 */

const folders = new Map<number, BoundFolder>()

/** Gives a window access to the hints in its working folder. To be called before registering it. */
export async function bindWindow(windowId: number, workingDir: string): Promise<void> {
  folders.set(windowId, await bindFolder(workingDir))
}

export function unbindWindow(windowId: number): void {
  folders.delete(windowId)
}

function folderOf(windowId: number): BoundFolder {
  const folder = folders.get(windowId)
  if (!folder) throw new Error('This window is not authorized to access .qemhints')
  return folder
}

const folderChanged = 'The working directory changed after it was authorized'
const notRegular = '.qemhints is not a regular file'

/** An error whose message is meant for the user. */
class Refusal extends Error {}

export async function readHints(windowId: number): Promise<ReadFileResult> {
  const folder = folderOf(windowId)
  const filePath = join(folder.path, '.qemhints')
  const answer = (file: string, found: boolean, error: string | null = null) => ({
    file,
    filePath,
    error,
    found,
  })
  if (folder.state === 'missing') return answer('', false)
  if (folder.state === 'error') return answer('', false, 'Unable to resolve the working directory')
  try {
    return answer(await readGuarded(folder, filePath), true)
  } catch (error) {
    if (error instanceof Refusal) return answer('', false, error.message)
    return answer('', false, hasCode(error, 'ENOENT') ? null : 'Unable to read .qemhints')
  }
}

async function readGuarded(folder: BoundFolder, filePath: string): Promise<string> {
  await requireDrive(folder.path)
  if (!(await stillMatches(folder))) throw new Refusal(folderChanged)
  const seen = await lstat(filePath, { bigint: true })
  if (seen.isSymbolicLink()) throw new Refusal('Refusing to read a symbolic link as .qemhints')
  if (!seen.isFile()) throw new Refusal(notRegular)
  if (dirname(await realpath(filePath)) !== folder.path) {
    throw new Refusal('.qemhints resolves outside the working directory')
  }
  const flags = constants.O_RDONLY | constants.O_NOFOLLOW | constants.O_NONBLOCK
  return withFile(filePath, flags, async (file) => {
    const opened = await file.stat({ bigint: true })
    if (!opened.isFile()) throw new Refusal(notRegular)
    if (!isSameFile(opened, seen)) {
      throw new Refusal('.qemhints changed while it was being opened')
    }
    if (!(await stillMatches(folder))) throw new Refusal(folderChanged)
    return decodeText(await file.readFile())
  })
}

/** False when the hints could not be written safely. */
export async function writeHints(windowId: number, text: string): Promise<boolean> {
  const folder = folderOf(windowId)
  if (typeof text !== 'string') return false
  const filePath = join(folder.path, '.qemhints')
  try {
    await requireDrive(folder.path)
    if (!(await stillMatches(folder))) return false
    const seen = await lstat(filePath, { bigint: true }).catch((error: unknown) => {
      if (hasCode(error, 'ENOENT')) return undefined
      throw error
    })
    if (seen && !seen.isFile()) return false
    if (!seen && !(await stillMatches(folder))) return false
    const creation = seen ? 0 : constants.O_CREAT | constants.O_EXCL
    const flags = constants.O_RDWR | constants.O_NOFOLLOW | creation
    return await withFile(filePath, flags, async (file) => {
      if (!(await isExpected(file, seen)) || !(await stillMatches(folder))) return false
      return replaceContent(file, Buffer.from(text))
    })
  } catch {
    return false
  }
}

/** Restores the old text if writing fails, for instance on a full disk. */
async function replaceContent(file: FileHandle, bytes: Buffer): Promise<boolean> {
  const before = await file.readFile()
  const write = async (content: Buffer) => {
    await writeAt(file, 0, content)
    await file.truncate(content.length)
  }
  try {
    await write(bytes)
    return true
  } catch {
    await write(before)
    return false
  }
}

async function isExpected(file: FileHandle, seen: BigIntStats | undefined): Promise<boolean> {
  const opened = await file.stat({ bigint: true })
  return opened.isFile() && (!seen || isSameFile(opened, seen))
}
