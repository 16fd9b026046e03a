import { join } from 'node:path'
import { Worker } from 'node:worker_threads'
import { systemPath } from './paths'
import { isPackaged } from './program'

interface SecondStart {
  argv: string[]
  workingDirectory: string
  additionalData: Record<string, unknown>
}

/** As in the real runtime, switches come first, whatever followed them. */
function sortArguments(argv: string[]): string[] {
  const program = argv.slice(0, isPackaged ? 1 : 2)
  const args = argv.slice(program.length)
  const isSwitch = (arg: string) => arg.startsWith('--')
  return [...program, ...args.filter(isSwitch), ...args.filter((arg) => !isSwitch(arg))]
}

let worker: Worker | undefined

export const hasSingleInstanceLock = (): boolean => worker !== undefined

/**
 * The first instance listens on a socket in its user-data folder, and later ones send it their
 * arguments. The caller needs a synchronous result, so a worker thread does the asynchronous work.
 */
export function requestSingleInstanceLock(
  additionalData: SecondStart['additionalData'],
  onSecondStart: (start: SecondStart) => void,
): boolean {
  if (worker) return true
  const folder = systemPath('userData')
  const state = new Int32Array(new SharedArrayBuffer(4))
  const start: SecondStart = {
    argv: sortArguments(process.argv),
    workingDirectory: process.cwd(),
    additionalData,
  }
  const socket =
    process.platform === 'win32'
      ? `\\\\.\\pipe\\${folder.replaceAll('\\', '-')}`
      : join(folder, 'instance.sock')
  const candidate = new Worker(`(${holdLock})(require)`, {
    eval: true,
    workerData: { state, socket, text: JSON.stringify(start) },
  })
  candidate.unref()
  Atomics.wait(state, 0, 0)
  const result = Atomics.load(state, 0)
  if (result === 3) throw new Error(`dev/desktop: can't listen on ${socket}.`)
  if (result === 2) return false
  worker = candidate
  worker.on('message', (text: string) => onSecondStart(JSON.parse(text)))
  worker.unref()
  return true
}

/**
 * Runs in the worker thread, which gets only this function's source. Sets `state` to 1 (lock
 * taken), 2 (handed over) or 3 (failed).
 */
function holdLock(require: NodeJS.Require): void {
  const { rmSync }: typeof import('node:fs') = require('node:fs')
  const { connect, createServer }: typeof import('node:net') = require('node:net')
  const threads: typeof import('node:worker_threads') = require('node:worker_threads')
  const { state, socket, text } = threads.workerData

  const settle = (result: number) => {
    Atomics.store(state, 0, result)
    Atomics.notify(state, 0)
  }
  const server = createServer((connection) => {
    let received = ''
    connection.setEncoding('utf8').on('data', (chunk) => {
      received += chunk
    })
    connection.on('end', () => {
      threads.parentPort?.postMessage(received)
      connection.end()
    })
    connection.on('error', () => {})
  })
  const handOver = () => {
    const connection = connect(socket)
    connection.on('connect', () => connection.end(text))
    connection.on('close', (failed) => failed || settle(2))
    connection.on('error', () => {
      // A stale socket: the last instance was killed.
      rmSync(socket, { force: true })
      server.listen(socket)
    })
  }
  server.on('listening', () => settle(1))
  server.on('error', ({ code }: NodeJS.ErrnoException) =>
    code === 'EADDRINUSE' ? handOver() : settle(3),
  )
  server.listen(socket)
}
