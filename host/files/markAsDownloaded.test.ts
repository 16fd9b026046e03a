import { execFile } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { markAsDownloaded } from './markAsDownloaded'

vi.mock('node:child_process', () => ({
  execFile: vi.fn((_program: string, _args: string[], done: (error: null) => void) => done(null)),
}))
afterEach(() => vi.unstubAllGlobals())

const markOn = (platform: string, path: string) => {
  vi.stubGlobal('process', { ...process, platform })
  return markAsDownloaded(path)
}

test('the system learns that a file comes from the internet', async () => {
  const path = join(testFolder(), 'tool.exe')
  await markOn('win32', path)
  expect(readFileSync(`${path}:Zone.Identifier`, 'utf8')).toContain('ZoneId=3')
  await markOn('darwin', path)
  const mark = expect.stringMatching(/^0081;[0-9a-f]{8};Qem;$/)
  const args = ['-w', 'com.apple.quarantine', mark, path]
  expect(execFile).toHaveBeenCalledExactlyOnceWith('/usr/bin/xattr', args, expect.anything())
})
