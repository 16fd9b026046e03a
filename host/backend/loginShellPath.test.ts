import { chmodSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { getLoginShellPath, readLoginShellPath } from './loginShellPath'
import { recordingLogger } from './testBackend'

function makeShell(script: string): string {
  const program = join(testFolder(), 'shell')
  writeFileSync(program, `#!/bin/sh\n${script}\n`)
  chmodSync(program, 0o755)
  return program
}

test.each([
  { shell: 'echo Welcome; echo /opt/tools:/usr/bin', path: '/opt/tools:/usr/bin' },
  { shell: 'sleep 30 & echo /opt/tools', path: '/opt/tools' },
  { shell: 'echo /opt/tools; exit 1', path: null },
  { shell: 'trap "" TERM; exec sleep 60', path: null, timeoutMs: 500 },
])('a login shell that runs "$shell" gives $path', async ({ shell, path, timeoutMs = 20_000 }) => {
  expect(await readLoginShellPath(makeShell(shell), undefined, timeoutMs)).toBe(path)
})

test('the path of a slow shell is there for later windows', async () => {
  vi.stubEnv('SHELL', makeShell('sleep 0.5; echo /opt/tools'))
  const ask = () => getLoginShellPath(undefined, { platform: 'darwin', waitMs: 10 })
  expect(await ask()).toBeNull()
  await vi.waitFor(async () => expect(await ask()).toBe('/opt/tools'), 10_000)
})

test('a missing shell is logged and gives null', async () => {
  const logger = recordingLogger()
  expect(await readLoginShellPath('/no/such/shell', logger)).toBeNull()
  expect(logger.text()).toContain('Failed to resolve login shell PATH')
})
