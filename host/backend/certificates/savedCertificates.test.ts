/*
 * Follows a damaged certificates file through a read and a write in a temporary user-data folder.
 */
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../../testFolder'
import { knownCertificates } from './savedCertificates'

test('a damaged file counts as empty, and is copied before it is replaced', () => {
  vi.stubEnv('XDG_CONFIG_HOME', testFolder())
  const folder = app.getPath('userData')
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'known-certificates.json'), 'half')
  expect(knownCertificates.get('https://site.example')).toBe(undefined)
  // Reading alone leaves the folder as it was; the copy is made only when a write is about to
  // replace the damaged file.
  expect(readdirSync(folder)).toHaveLength(1)

  knownCertificates.set('https://site.example', 'AB:CD')
  expect(knownCertificates.get('https://site.example')).toBe('AB:CD')
  expect(readdirSync(folder)).toHaveLength(2)
})
