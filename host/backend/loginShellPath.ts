import { spawn } from 'node:child_process'
import type { Logger } from '../log'

let path: Promise<string | null> | undefined

/**
 * The search path (PATH) of the user's terminal. macOS starts applications with a minimal one that
 * lacks the user's own tools. Cached; never rejects.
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
    // Shell start-up files may print text first, so only the last line counts.
    child.on('close', (code) => {
      const lastLine = output.trim().split('\n').at(-1)?.trim()
      finish(code === 0 && lastLine ? lastLine : null)
    })
  })
}
