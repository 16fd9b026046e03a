import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

/** The version that a text such as "qem 1.2.3" names. */
export const versionIn = (text = ''): string | undefined => text.match(/\d+(\.\d+)+(-[\w.]+)?/)?.[0]

/** What a tool says about itself; nothing when it doesn't run. */
export async function versionOfTool(path: string): Promise<string | undefined> {
  const options = { timeout: 5000, windowsHide: true }
  const run = promisify(execFile)(path, ['--version'], options)
  return versionIn((await run.catch(() => undefined))?.stdout)
}
