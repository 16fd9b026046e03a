import { spawn } from 'node:child_process'
import { expect, onTestFinished, test, vi } from 'vitest'
import { terminateProcess } from './terminateProcess'
import { recordingLogger } from './testBackend'

test('where Windows refuses to run `taskkill`, a process is ended all the same', async () => {
  const child = spawn(process.execPath, ['-e', 'setInterval(() => {}, 1000)'])
  onTestFinished(() => void child.kill('SIGKILL'))
  const ended = new Promise((resolve) => child.once('exit', resolve))
  const logger = recordingLogger()
  vi.stubGlobal('process', { ...process, platform: 'win32' })
  // Node then throws, as it does for a program that a policy forbids.
  vi.stubEnv('PATH', process.execPath)
  await terminateProcess(child, 200, logger)
  await ended
  expect(logger.text()).toContain('Error while terminating qem serve process')
})
