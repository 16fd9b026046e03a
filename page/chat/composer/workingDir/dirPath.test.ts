import { expect, test } from 'vitest'
import { isAbsoluteWorkingDir, splitDirForDisplay } from './dirPath'

test.each([
  ['/work', true],
  ['C:/work', true],
  ['d:\\work', true],
  ['\\\\server\\share', true],
  ['~/work', false],
  ['./work', false],
  ['C:work', false],
])('%s is an absolute path: %s', (text, isAbsolute) => {
  expect(isAbsoluteWorkingDir(text)).toBe(isAbsolute)
})

test.each([
  ['/home/ada/notes/', 'notes', '/home/ada'],
  ['C:\\work\\notes', 'notes', 'C:/work'],
  ['notes', 'notes', ''],
  ['/', '/', ''],
])('%s is shown as %s in %s', (dir, name, parent) => {
  expect(splitDirForDisplay(dir)).toEqual({ name, parent })
})
