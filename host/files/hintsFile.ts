import { type BigIntStats, constants } from 'node:fs'
import { type FileHandle, lstat, realpath } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ReadFileResult } from '../../bridge/records/files'
import { hasCode } from '../errors'
import { type BoundFolder, bindFolder, stillMatches } from './boundFolder'
import { decodeText } from './decodeText'
import { isSameFile } from './sameFile'
import { withFile } from './withFile'
import { writeAt } from './writeAt'

/*
 * The hints go to the agent as they are, so a window reaches only the `.qemhints` of the folder it
 * was opened on: never through a link, and not after another folder has taken that place. What a
 * check has seen is compared again once the file is open. (Windows has no O_NOFOLLOW; undefined
 * counts as no flag.)
 */

const folders = new Map<number, BoundFolder>()

/** Before a window is registered: allows it the hints of its working folder. */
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

/** Why the hints can't be read, in words for the user. */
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
  if (!(await stillMatches(folder))) throw new Refusal(folderChanged)
  const seen = await lstat(filePath, { bigint: true })
  if (seen.isSymbolicLink()) throw new Refusal('Refusing to read a symbolic link as .qemhints')
  if (!seen.isFile()) throw new Refusal(notRegular)
  if (dirname(await realpath(filePath)) !== folder.path) {
    throw new Refusal('.qemhints resolves outside the working directory')
  }
  return withFile(filePath, constants.O_RDONLY | constants.O_NOFOLLOW, async (file) => {
    const opened = await file.stat({ bigint: true })
    if (!opened.isFile()) throw new Refusal(notRegular)
    if (!isSameFile(opened, seen)) {
      throw new Refusal('.qemhints changed while it was being opened')
    }
    if (!(await stillMatches(folder))) throw new Refusal(folderChanged)
    return decodeText(await file.readFile())
  })
}

/** False when the hints could not be written, or not safely. */
export async function writeHints(windowId: number, text: string): Promise<boolean> {
  const folder = folderOf(windowId)
  if (typeof text !== 'string' || !(await stillMatches(folder))) return false
  const filePath = join(folder.path, '.qemhints')
  try {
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

/** A full disk leaves the old text, which has its room there already. */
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
