import { renameSync } from 'node:fs'
import { rename } from 'node:fs/promises'
import { setTimeout as delay } from 'node:timers/promises'
import { hasCode } from '../errors'

/** Delays between retries on Windows, in milliseconds: one second in total. */
const delaysMs = [10, 20, 50, 100, 200, 300, 320]

/** On Windows, virus scanners briefly lock a file that was just written. */
const isLocked = (error: unknown) =>
  ['EPERM', 'EACCES', 'EBUSY'].some((code) => hasCode(error, code))

/** Renames a file or folder. Retries on Windows while another program has it open. */
export async function moveFile(
  from: string,
  to: string,
  { platform = process.platform, move = rename } = {},
): Promise<void> {
  for (const delayMs of platform === 'win32' ? delaysMs : []) {
    try {
      return await move(from, to)
    } catch (error) {
      if (!isLocked(error)) throw error
    }
    await delay(delayMs)
  }
  await move(from, to)
}

/** Synchronous variant, which blocks the host process while it waits. */
export function moveFileSync(from: string, to: string): void {
  for (const delayMs of process.platform === 'win32' ? delaysMs : []) {
    try {
      renameSync(from, to)
      return
    } catch (error) {
      if (!isLocked(error)) throw error
    }
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, delayMs)
  }
  renameSync(from, to)
}
