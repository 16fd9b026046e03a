import { spawn } from 'node:child_process'
import type { Logger } from '../log'

let path: Promise<string | null> | undefined

/**
 * The search path of the user's terminal. macOS starts applications with a bare one, on which the
 * user's own tools are missing. Asked once; never fails.
 */
export function getLoginShellPath(logger?: Logger): Promise<string | null> {
  path ??=
    process.platform === 'darwin'
      ? readLoginShellPath(process.env.SHELL || 'bash', logger)
      : Promise.resolve(null)
  return path
}

export function readLoginShellPath(
  shell: string,
  logger?: Logger,
  timeoutMs = 5000,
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
    const finish = (answer: string | null) => {
      clearTimeout(timer)
      resolve(answer)
    }

    let output = ''
    child.stdout.setEncoding('utf8').on('data', (text: string) => {
      output += text
    })
    child.on('error', (error) => {
      logger?.error('Failed to resolve login shell PATH', error)
      finish(null)
    })
    // Start-up files may print greetings, so the path is what stands last.
    child.on('close', (code) => {
      const lastLine = output.trim().split('\n').at(-1)?.trim()
      finish(code === 0 && lastLine ? lastLine : null)
    })
  })
}
