import { copyFileSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { hasCode } from '../errors'
import { moveFileSync } from '../files/moveFile'
import { isRecord } from '../records'

/** What a JSON file of the host holds: one object, whose members may have any form. */
export type StoredRecord = Record<string, unknown>

/** A missing file is an empty record; every other failure throws. */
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

/** For a caller about to replace the file: a text that is no record is kept in a copy beside it. */
export function readRecordToReplace(path: string): StoredRecord {
  try {
    return readRecord(path)
  } catch (error) {
    if (!(error instanceof SyntaxError)) throw error
    copyFileSync(path, `${path}.invalid-${Date.now()}`)
    return {}
  }
}

/** Replaces the file in one step, so that a crash leaves the old text or the new one. */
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
