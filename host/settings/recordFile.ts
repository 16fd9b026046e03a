import { copyFileSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { hasCode } from '../errors'
import { moveFileSync } from '../files/moveFile'
import { isRecord } from '../records'

/** Content of a JSON file: an object with unchecked members. */
export type StoredRecord = Record<string, unknown>

/** Returns an empty record for a missing file. Throws on any other failure. */
export function readRecord(path: string): StoredRecord {
  let text: string
  try {
    text = readFileSync(path, 'utf8')
  } catch (error) {
    if (hasCode(error, 'ENOENT')) return {}
    throw error
  }
  const value: unknown = JSON.parse(text)
  if (!isRecord(value)) throw new SyntaxError(`${path} holds no JSON object`)
  return value
}

/** Like `readRecord`, but saves a copy of an invalid file, because the caller will overwrite it. */
export function readRecordToReplace(path: string): StoredRecord {
  try {
    return readRecord(path)
  } catch (error) {
    if (!(error instanceof SyntaxError)) throw error
    copyFileSync(path, `${path}.invalid-${Date.now()}`)
    return {}
  }
}

/** Writes the file atomically, so that a crash leaves either the old or the new text. */
export function replaceRecord(path: string, record: StoredRecord): void {
  const unfinished = `${path}.tmp-${process.pid}`
  mkdirSync(dirname(path), { recursive: true })
  try {
    writeFileSync(unfinished, JSON.stringify(record, null, 2), { mode: 0o600, flush: true })
    moveFileSync(unfinished, path)
  } catch (error) {
    rmSync(unfinished, { force: true })
    throw error
  }
}
