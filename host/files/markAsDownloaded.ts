import { execFile } from 'node:child_process'
import { writeFile } from 'node:fs/promises'
import { promisify } from 'node:util'
import { log } from '../log'

const run = promisify(execFile)

/** Marks a file as coming from the internet, so that the system warns before it runs a program. */
export async function markAsDownloaded(path: string): Promise<void> {
  try {
    if (process.platform === 'win32')
      await writeFile(`${path}:Zone.Identifier`, '[ZoneTransfer]\r\nZoneId=3\r\n')
    if (process.platform === 'darwin') {
      const seconds = Math.floor(Date.now() / 1000).toString(16)
      const mark = `0081;${seconds};Qem;`
      await run('/usr/bin/xattr', ['-w', 'com.apple.quarantine', mark, path])
    }
  } catch (error) {
    // Some drives, such as USB sticks, have no room for such marks.
    log.warn(`${path} could not be marked as downloaded:`, error)
  }
}
