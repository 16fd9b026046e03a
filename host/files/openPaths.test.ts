import { mkdirSync, symlinkSync } from 'node:fs'
import { join } from 'node:path'
import { shell } from 'electron'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { openDirectoryInExplorer, revealLocalPath } from './openPaths'

test('on macOS a folder that is an application is shown and never started', async () => {
  vi.stubGlobal('process', { ...process, platform: 'darwin' })
  const open = vi.spyOn(shell, 'openPath').mockResolvedValue('')
  const show = vi.spyOn(shell, 'showItemInFolder').mockReturnValue()
  const folder = testFolder()
  const [application, link] = [join(folder, 'Evil.app'), join(folder, 'documents')]
  mkdirSync(application)
  symlinkSync(application, link)

  for (const path of [application, link]) {
    expect(await revealLocalPath(path)).toEqual({ success: true })
    expect(await openDirectoryInExplorer(path)).toBe(true)
  }
  expect(open).not.toHaveBeenCalled()
  expect(show).toHaveBeenCalledTimes(4)
  await revealLocalPath(folder)
  expect(open).toHaveBeenCalledWith(folder)
})
