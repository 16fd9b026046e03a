import { mkdirSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { tailBackgroundLog } from './backgroundLog'
import { checkFolder, checkFolders } from './checkFolder'
import { listFiles } from './folders'
import { bindWindow, readHints, writeHints } from './hintsFile'
import { listMemory } from './memory/listMemory'
import { openLocalFile, revealLocalPath } from './openLocalFiles'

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

test('nothing reads from a folder whose drive does not answer, which could take forever', async () => {
  const folder = testFolder()
  const logs = join(folder, 'background_logs')
  mkdirSync(logs)
  writeFileSync(join(logs, 'job'), 'a line')
  await bindWindow(1, folder)

  vi.mocked(delay).mockResolvedValueOnce('silent')
  expect(await listFiles(folder)).toEqual([])
  expect(await listFiles(logs)).toEqual([])
  expect(await readHints(1)).toMatchObject({ error: 'Unable to read .qemhints' })
  expect(await writeHints(1, 'hints')).toBe(false)
  await expect(listMemory(folder)).rejects.toThrow('does not answer')
  expect(await tailBackgroundLog({ path: join(logs, 'job') })).toMatchObject({ ok: false })
  expect(await revealLocalPath(logs)).toMatchObject({ success: false })
  expect(await openLocalFile(join(logs, 'job'))).toMatchObject({ ok: false })
})
