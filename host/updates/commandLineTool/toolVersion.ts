import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

/** Finds the version number in a text such as "qem 1.2.3". */
export const versionIn = (text = ''): string | undefined => text.match(/\d+(\.\d+)+(-[\w.]+)?/)?.[0]

/** Asks a tool for its version; undefined when it doesn't run. */
export async function versionOfTool(path: string): Promise<string | undefined> {
  const options = { timeout: 5000, windowsHide: true }
  const run = promisify(execFile)(path, ['--version'], options)
  return versionIn((await run.catch(() => undefined))?.stdout)
}
