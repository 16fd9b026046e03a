import { existsSync, mkdirSync, rmSync, statfsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { hasCode } from '../errors'

/**
 * Disk space, in bytes, that a start needs. When the runtime can't open its storage for want of
 * space, it deletes everything in there: unsent texts and queued messages.
 */
const roomToStart = 10_000_000

export function hasRoomToStart(): boolean {
  try {
    const { bavail, bsize } = statfsSync(app.getPath('userData'))
    if (bavail * bsize >= roomToStart) return true
  } catch {
    // The folder may not exist yet.
  }
  // Some network drives report no free space at all.
  return !isDiskFull(tryToWrite())
}

export const isDiskFull = (error: unknown) => hasCode(error, 'ENOSPC') || hasCode(error, 'EDQUOT')

/** Writes that much to the user-data folder and removes it again. Returns the error if that fails. */
export function tryToWrite(): unknown {
  const folder = app.getPath('userData')
  const probe = join(folder, `write-test-${process.pid}`)
  try {
    mkdirSync(folder, { recursive: true })
    writeFileSync(probe, Buffer.alloc(roomToStart))
    return undefined
  } catch (error) {
    return error
  } finally {
    if (existsSync(probe)) rmSync(probe)
  }
}
