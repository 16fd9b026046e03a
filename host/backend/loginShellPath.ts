import { spawn } from 'node:child_process'
import { setTimeout as delay } from 'node:timers/promises'
import type { Logger } from '../log'

/** How long a window may wait for the shell. Right after sign-in, shells can take longer. */
const usualWaitMs = 5000
const lastOutputMs = 250

let path: Promise<string | null> | undefined
let wait: Promise<null> | undefined

/**
 * The search path (PATH) of the user's terminal. macOS starts applications with a minimal one that
 * lacks the user's own tools. The shell is asked once. Null if it takes too long; later calls then
 * get its answer as soon as there is one. Never rejects.
 */
export function getLoginShellPath(
  logger?: Logger,
  { platform = process.platform, waitMs = usualWaitMs } = {},
): Promise<string | null> {
  if (platform !== 'darwin') return Promise.resolve(null)
  path ??= readLoginShellPath(process.env.SHELL || 'bash', logger)
  wait ??= delay(waitMs, null, { ref: false })
  return Promise.race([path, wait])
}

export function readLoginShellPath(
  shell: string,
  logger?: Logger,
  timeoutMs = 60_000,
): Promise<string | null> {
  return new Promise((resolve) => {
    const child = spawn(shell, ['-l', '-i', '-c', 'printenv PATH'], {
      stdio: ['ignore', 'pipe', 'ignore'],
      detached: true,
    })
    const timer = setTimeout(() => {
      // Interactive shells ignore SIGTERM.
      child.kill('SIGKILL')
      resolve(null)
    }, timeoutMs)

    let output = ''
    child.stdout.setEncoding('utf8').on('data', (text: string) => {
      output += text
    })
    child.on('error', (error) => {
      logger?.error('Failed to resolve login shell PATH', error)
      clearTimeout(timer)
      resolve(null)
    })
    // Shell start-up files may print text first, so only the last line counts.
    const readOutput = (code: number | null) => {
      const lastLine = output.trim().split('\n').at(-1)?.trim()
      resolve(code === 0 && lastLine ? lastLine : null)
      child.stdout.removeAllListeners('data').resume()
    }
    child.on('close', readOutput)
    // Programs that the start-up files leave running can keep the output open.
    child.on('exit', (code) => {
      clearTimeout(timer)
      setTimeout(readOutput, lastOutputMs, code)
    })
  })
}
