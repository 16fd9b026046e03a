import { existsSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { testFolder } from '../testFolder'
import { createStartupDiagnostics } from './startupDiagnosticsFile'
import { recordingLogger } from './testBackend'

test('only the newest twenty files are kept, and other files are not touched', () => {
  const folder = testFolder()
  const old = Array.from({ length: 25 }, (_, day) => `qem-serve-startup-${day + 10}.json`)
  for (const [day, name] of old.entries()) {
    writeFileSync(join(folder, name), '')
    utimesSync(join(folder, name), day, day)
  }
  writeFileSync(join(folder, 'notes.json'), '')
  utimesSync(join(folder, 'notes.json'), 0, 0)

  const created = createStartupDiagnostics(folder, '/work', recordingLogger())
  expect(readdirSync(folder).sort()).toEqual(
    [...old.slice(5), 'notes.json', created?.diagnostics.attemptId].sort(),
  )
})

test('the files of running backends are kept, however many there are', () => {
  const folder = testFolder()
  const recorders = Array.from({ length: 24 }, () =>
    createStartupDiagnostics(folder, '/work', recordingLogger()),
  )
  for (const [index, recorder] of recorders.entries()) {
    if (!recorder) throw new Error('Nothing was recorded')
    recorder.diagnostics.pid = 1000 + index
    recorder.diagnostics.childExitCode = index === 1 ? 0 : null
    recorder.flush()
    utimesSync(recorder.diagnosticsPath, index, index)
  }
  createStartupDiagnostics(folder, '/work', recordingLogger())
  const left = recorders.filter((recorder) => recorder && !existsSync(recorder.diagnosticsPath))
  expect(left).toEqual([recorders[1]])
})

test('a folder that can’t be written to is logged, and nothing is recorded', () => {
  const logger = recordingLogger()
  const file = join(testFolder(), 'file')
  writeFileSync(file, '')
  expect(createStartupDiagnostics(file, '/work', logger)).toBeNull()
  expect(logger.text()).toContain('EEXIST')
})

test('backends that start in the same millisecond get separate files', () => {
  const folder = testFolder()
  const paths = [1, 2, 3, 4].map(
    () => createStartupDiagnostics(folder, '/work', recordingLogger())?.diagnosticsPath,
  )
  expect(new Set(paths).size).toBe(4)
})

test('a failed write is logged once and does not throw', () => {
  const folder = testFolder()
  const logger = recordingLogger()
  const diagnostics = createStartupDiagnostics(folder, '/work', logger)
  rmSync(folder, { recursive: true })
  diagnostics?.record('spawn_success', { pid: 1 })
  diagnostics?.record('child_exit', { code: 0, signal: null })
  expect(logger.text().match(/Cannot write/g)).toHaveLength(1)
})
