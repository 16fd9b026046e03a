import { renameSync } from 'node:fs'
import { rename } from 'node:fs/promises'
import { setTimeout as delay } from 'node:timers/promises'
import { hasCode } from '../errors'

/** Delays between the tries on Windows, in milliseconds: a second in all. */
const delaysMs = [10, 20, 50, 100, 200, 300, 320]

/** On Windows virus scanners lock a file that was just written, for a moment. */
const isLocked = (error: unknown) =>
  ['EPERM', 'EACCES', 'EBUSY'].some((code) => hasCode(error, code))

/** Renames a file or folder, and retries on Windows while another program has it open. */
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

/** The same for callers that can't wait for a promise. The host stands still meanwhile. */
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
