import { writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { checkFolder, checkFolders } from './checkFolder'

vi.mock('node:timers/promises', { spy: true })

test('a drive that does not answer hides no folder on another one', async () => {
  vi.mocked(delay)
    .mockResolvedValueOnce('silent') // For both folders at once
    .mockReturnValueOnce(new Promise(() => {}))
    .mockResolvedValueOnce('silent')
  expect(await checkFolders([testFolder(), testFolder()], 1)).toEqual(['folder', 'silent'])
})

test.skipIf(process.platform === 'win32')('on Windows a silent drive is given up', async () => {
  const programs = testFolder()
  const attrib = '#!/bin/sh\ncase "$1" in H:*) exec sleep 60;; esac\n'
  writeFileSync(join(programs, 'attrib.exe'), attrib, { mode: 0o755 })
  vi.stubEnv('PATH', `${programs}${delimiter}${process.env.PATH}`)
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  vi.mocked(delay)
    .mockResolvedValueOnce('silent') // For both folders at once
    .mockReturnValueOnce(new Promise((resolve) => setTimeout(resolve, 300, 'silent')))
    .mockReturnValueOnce(new Promise(() => {}))
  expect(await checkFolders(['H:\\far', testFolder()], 1)).toEqual(['silent', 'folder'])
})

test('a folder is found where no program may be started to look at its drive', async () => {
  // Starting any program then throws.
  vi.stubEnv('PATH', process.execPath)
  expect(await checkFolder(testFolder())).toBe('folder')
})
