import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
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
 * The first instance listens on a socket, and later ones send it their arguments. The caller needs a
 * synchronous result, so a worker thread does the asynchronous work.
 */
export function requestSingleInstanceLock(
  additionalData: SecondStart['additionalData'],
  onSecondStart: (start: SecondStart) => void,
): boolean {
  if (worker) return true
  const state = new Int32Array(new SharedArrayBuffer(4))
  const socketFolder = mkdtempSync(join(tmpdir(), 'desktop-'))
  const removeSocket = () => rmSync(socketFolder, { recursive: true, force: true })
  const start: SecondStart = {
    argv: sortArguments(process.argv),
    workingDirectory: process.cwd(),
    additionalData,
  }
  const candidate = new Worker(`(${holdLock})(require)`, {
    eval: true,
    workerData: {
      state,
      folder: systemPath('userData'),
      socketFolder,
      text: JSON.stringify(start),
    },
  })
  candidate.unref()
  Atomics.wait(state, 0, 0)
  if (Atomics.load(state, 0) === 2) {
    removeSocket()
    return false
  }
  process.once('exit', removeSocket)
  worker = candidate
  worker.on('message', (text: string) => onSecondStart(JSON.parse(text)))
  worker.unref()
  return true
}

/**
 * Runs in the worker thread, which gets only this function's source. Sets `state` to 1 (lock taken)
 * or 2 (refused). As in Chromium, links in the user-data folder lead to a socket in the folder for
 * temporary files. An instance is only found if the same cookie lies in both folders.
 */
function holdLock(require: NodeJS.Require): void {
  const fs: typeof import('node:fs') = require('node:fs')
  const { connect, createServer }: typeof import('node:net') = require('node:net')
  const { hostname }: typeof import('node:os') = require('node:os')
  const { dirname, join }: typeof import('node:path') = require('node:path')
  const threads: typeof import('node:worker_threads') = require('node:worker_threads')
  const { state, folder, socketFolder, text } = threads.workerData

  const settle = (result: number) => {
    Atomics.store(state, 0, result)
    Atomics.notify(state, 0)
  }
  const [lock, cookie, socket] = ['SingletonLock', 'SingletonCookie', 'SingletonSocket'].map(
    (name) => join(folder, name),
  ) as [string, string, string]
  const read = (link: string) => {
    try {
      return fs.readlinkSync(link)
    } catch {
      return undefined
    }
  }
  const findRunning = () => {
    if (process.platform === 'win32') return `\\\\.\\pipe\\${folder.replaceAll('\\', '-')}`
    const target = read(socket)
    const known = read(cookie)
    const isGenuine = target && known && read(join(dirname(target), 'SingletonCookie')) === known
    return isGenuine ? target : undefined
  }
  const createSocket = () => {
    const target = join(socketFolder, 'SingletonSocket')
    for (const link of [lock, cookie, socket]) fs.rmSync(link, { force: true })
    fs.symlinkSync(`${hostname()}-${process.pid}`, lock)
    fs.symlinkSync(socketFolder, cookie)
    fs.symlinkSync(socketFolder, join(socketFolder, 'SingletonCookie'))
    fs.symlinkSync(target, socket)
    return target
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
  server.on('listening', () => settle(1))
  server.on('error', () => settle(2))

  const running = findRunning()
  const takeLock = () => {
    // A lock of another computer counts, because nobody here can tell whether it is in use.
    const holder = read(lock)?.replace(/-\d+$/, '')
    try {
      if (holder && holder !== hostname()) settle(2)
      else server.listen(process.platform === 'win32' ? running : createSocket())
    } catch {
      settle(2)
    }
  }
  if (running) {
    const connection = connect(running)
    connection.on('connect', () => connection.end(text))
    connection.on('close', (failed) => failed || settle(2))
    connection.on('error', takeLock)
  } else takeLock()
}
