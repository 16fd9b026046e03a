import { chmodSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { testFolder } from '../testFolder'
import { readLoginShellPath } from './loginShellPath'
import { recordingLogger } from './testBackend'

test.each([
  { shell: 'echo Welcome; echo /opt/tools:/usr/bin', path: '/opt/tools:/usr/bin' },
  { shell: 'echo /opt/tools; exit 1', path: null },
  { shell: 'trap "" TERM; exec sleep 60', path: null },
])('a login shell that runs "$shell" gives $path', async ({ shell, path }) => {
  const program = join(testFolder(), 'shell')
  writeFileSync(program, `#!/bin/sh\n${shell}\n`)
  chmodSync(program, 0o755)
  expect(await readLoginShellPath(program, undefined, 500)).toBe(path)
})

test('a missing shell is logged and gives null', async () => {
  const logger = recordingLogger()
  expect(await readLoginShellPath('/no/such/shell', logger)).toBeNull()
  expect(logger.text()).toContain('Failed to resolve login shell PATH')
})
