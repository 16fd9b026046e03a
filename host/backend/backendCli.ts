import { spawn } from 'node:child_process'
import { app } from 'electron'
import { errorText } from '../errors'
import { programCommand } from './programCommand'
import { resolveQemBinary } from './resolveQemBinary'

interface CliResult {
  /** -1 when the program did not start or was killed. */
  code: number
  stdout: string
  stderr: string
}

/** Path of the backend's program, for use as a command-line tool. */
export function findBackendCli(): string | undefined {
  try {
    const { isPackaged } = app
    return resolveQemBinary({ isPackaged, resourcesPath: process.resourcesPath })
  } catch {
    return undefined
  }
}

/** Never rejects: a failure to start is a result too. */
export async function runBackendCli(
  program: string,
  args: string[],
  input = '',
): Promise<CliResult> {
  try {
    return await run(program, args, input)
  } catch (error) {
    return { code: -1, stdout: '', stderr: errorText(error) }
  }
}

function run(program: string, args: string[], input: string): Promise<CliResult> {
  return new Promise((resolve, reject) => {
    const child = spawn(...programCommand(program, args), { windowsHide: true })
    let stdout = ''
    let stderr = ''
    child.stdout.setEncoding('utf8').on('data', (text) => {
      stdout += text
    })
    child.stderr.setEncoding('utf8').on('data', (text) => {
      stderr += text
    })
    child.on('error', reject)
    child.on('close', (code) => resolve({ code: code ?? -1, stdout, stderr }))
    // A program that exits without reading its input breaks the pipe; its exit code tells the rest.
    child.stdin.on('error', () => {}).end(input)
  })
}
