import { spawn } from 'node:child_process'

interface Output {
  stream: 'stdout' | 'stderr'
  output: string
}

interface Options {
  cwd: string
  signal: AbortSignal
  onOutput: (output: Output) => void
}

/** Resolves with the command's exit code, or null when a signal ended it. */
export function runCommand(
  command: string,
  { cwd, signal, onOutput }: Options,
): Promise<number | null> {
  return new Promise((resolve, reject) => {
    const child = spawn(command, { cwd, signal, shell: true, stdio: ['ignore', 'pipe', 'pipe'] })
    for (const stream of ['stdout', 'stderr'] as const) {
      child[stream].setEncoding('utf8').on('data', (output) => onOutput({ stream, output }))
    }
    child.on('error', reject)
    child.on('close', resolve)
  })
}
