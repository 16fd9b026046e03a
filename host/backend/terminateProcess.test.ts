import { spawn } from 'node:child_process'
import { expect, test, vi } from 'vitest'
import { terminateProcess } from './terminateProcess'
import { recordingLogger } from './testBackend'

test('where Windows refuses to run `taskkill`, a process is ended all the same', async () => {
  const child = spawn(process.execPath, ['-e', 'setInterval(() => {}, 1000)'])
  const ended = new Promise((resolve) => child.once('exit', resolve))
  const logger = recordingLogger()
  vi.stubGlobal('process', { ...process, platform: 'win32' })
  await terminateProcess(child, 200, logger)
  await ended
  expect(logger.text()).toContain('Error while terminating qem serve process')
})
