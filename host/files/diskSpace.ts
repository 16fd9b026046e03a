import { statfs } from 'node:fs/promises'
import { app } from 'electron'
import type { DiskSpace } from '../../bridge/records/files'
import { log } from '../log'

/** Disk space on the volume with the user-data folder. */
export async function getDiskSpace(): Promise<DiskSpace> {
  try {
    const { bavail, blocks, bsize } = await statfs(app.getPath('userData'))
    return { ok: true, freeBytes: bavail * bsize, totalBytes: blocks * bsize }
  } catch (error) {
    log.error('Failed to read disk space:', error)
    return { ok: false }
  }
}
