import { randomUUID } from 'node:crypto'
import {
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { dirname } from 'node:path'

/** Much longer than a write takes, even on a machine that lets a process wait for seconds. */
const staleLockMs = 20_000
const pause = new Int32Array(new SharedArrayBuffer(4))

export function errorCode(error: unknown): unknown {
  return error instanceof Error && 'code' in error ? error.code : undefined
}

/** Undefined when there is no such file. */
export function readText(path: string): string | undefined {
  try {
    return readFileSync(path, 'utf8')
  } catch (error) {
    if (errorCode(error) === 'ENOENT') return undefined
    throw error
  }
}

/** Empty when there is no such folder. */
export function namesIn(folder: string): string[] {
  try {
    return readdirSync(folder)
  } catch (error) {
    if (errorCode(error) === 'ENOENT' || errorCode(error) === 'ENOTDIR') return []
    throw error
  }
}

export function writeText(path: string, text: string, mode = 0o644): void {
  mkdirSync(dirname(path), { recursive: true })
  const unfinished = `${path}.${randomUUID()}`
  writeFileSync(unfinished, text, { mode })
  renameSync(unfinished, path)
}

/** A name for files: letters of any script, digits and hyphens. */
export const slug = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, '-')
    .replace(/^-|-$/g, '')

/**
 * Every window has a backend of its own and all of them write the same files, so whoever reads a
 * file in order to change it keeps the others out for that moment.
 */
export function whileLocked<Result>(path: string, work: () => Result): Result {
  const lock = `${path}.lock`
  mkdirSync(dirname(path), { recursive: true })
  while (!takeLock(lock)) Atomics.wait(pause, 0, 0, 5)
  try {
    return work()
  } finally {
    rmSync(lock, { recursive: true, force: true })
  }
}

function takeLock(lock: string): boolean {
  try {
    mkdirSync(lock)
    return true
  } catch (error) {
    if (errorCode(error) !== 'EEXIST') throw error
  }
  // Left behind by a backend that was killed while it wrote.
  const taken = statSync(lock, { throwIfNoEntry: false })?.mtimeMs
  if (taken !== undefined && Date.now() - taken > staleLockMs) {
    rmSync(lock, { recursive: true, force: true })
  }
  return false
}
