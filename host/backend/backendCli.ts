import { spawn } from 'node:child_process'
import { app } from 'electron'
import { resolveQemBinary } from './resolveQemBinary'

interface CliResult {
  /** -1 when the program did not start or was killed. */
  code: number
  stdout: string
  stderr: string
}

/** The backend's program, run as a command-line tool; undefined when there is none. */
export function findBackendCli(): string | undefined {
  try {
    const { isPackaged } = app
    return resolveQemBinary({ isPackaged, resourcesPath: process.resourcesPath })
  } catch {
    return undefined
  }
}

/** Never throws: a failure to start is a result too. */
export function runBackendCli(program: string, args: string[], input = ''): Promise<CliResult> {
  return new Promise((resolve) => {
    const child = spawn(program, args, { windowsHide: true })
    let stdout = ''
    let stderr = ''
    child.stdout.setEncoding('utf8').on('data', (text) => {
      stdout += text
    })
    child.stderr.setEncoding('utf8').on('data', (text) => {
      stderr += text
    })
    child.on('error', (error) => resolve({ code: -1, stdout, stderr: error.message }))
    child.on('close', (code) => resolve({ code: code ?? -1, stdout, stderr }))
    // A program that ends without reading breaks the pipe; its exit code tells the rest.
    child.stdin.on('error', () => {}).end(input)
  })
}
