import { expect, test } from 'vitest'
import { runBackendCli } from './backendCli'

test('a program that can’t be spawned gives a failed result instead of an exception', async () => {
  const refused = await runBackendCli(process.execPath, ['x'.repeat(3_000_000)])
  expect(refused).toEqual({ code: -1, stdout: '', stderr: expect.stringContaining('E2BIG') })
  const missing = await runBackendCli('/no/such/program', [])
  expect(missing).toEqual({ code: -1, stdout: '', stderr: expect.stringContaining('ENOENT') })
})
