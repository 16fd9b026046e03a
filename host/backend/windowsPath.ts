import { execFile } from 'node:child_process'
import type { Environment } from './childEnvironment'

const keys = [
  'HKLM\\SYSTEM\\CurrentControlSet\\Control\\Session Manager\\Environment',
  'HKCU\\Environment',
]
/** Prints in UTF-8 (code page 65001), as the system's own code page may lack letters of a path. */
const script = ['chcp 65001 >nul', ...keys.map((key) => `reg query "${key}" /v Path`)].join(' & ')

/**
 * The search path that Windows gives to new programs. A running program keeps the one it was started
 * with, and so would miss tools that are installed later. Null on failure. Never rejects.
 */
export function readWindowsPath(): Promise<string | null> {
  const answer = new Promise<string | null>((resolve) => {
    const options = { windowsHide: true, windowsVerbatimArguments: true, timeout: 5000 }
    // The exit code only tells whether the last key has a path, which new users lack.
    execFile('cmd.exe', ['/d', '/s', '/c', `"${script}"`], options, (_error, output) =>
      resolve(parseWindowsPath(output, process.env) || null),
    )
  })
  // `execFile` throws where a policy forbids `cmd.exe`.
  return answer.catch(() => null)
}

/** Joins the paths in the output of `reg query` and fills in variables such as %SystemRoot%. */
export function parseWindowsPath(output: string, host: Environment): string {
  const values = new Map(Object.entries(host).map(([name, value]) => [name.toLowerCase(), value]))
  return [...output.matchAll(/^ +Path +REG_(?:EXPAND_)?SZ +(.*?)\r?$/gim)]
    .map(([, path = '']) =>
      path.replace(/%([^%;]+)%/g, (text, name) => values.get(name.toLowerCase()) ?? text),
    )
    .join(';')
}
