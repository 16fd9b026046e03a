import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { backendLeases, endAllBackends, leaseLocalBackend, registerBackend } from './backends'
import { goodBackend, isRunning, recordedStart, useTestBackend } from './testBackend'

test('leaving ends the backends of all windows, and those that are only just starting', async () => {
  vi.stubEnv('XDG_CONFIG_HOME', testFolder())
  registerBackend()
  const dir = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const windows = await Promise.all([leaseLocalBackend({ dir }), leaseLocalBackend({ dir })])
  expect(windows.map((leased) => leased?.workingDir)).toEqual([dir, dir])
  expect(backendLeases.activeLeaseCount).toBe(2)

  const slow = useTestBackend('setInterval(() => {}, 1000)')
  const starting = leaseLocalBackend({ dir: slow })
  await vi.waitFor(() => recordedStart(slow))

  await endAllBackends()
  expect(windows.every((leased) => leased?.lease.exited)).toBe(true)
  expect(isRunning(recordedStart(slow).pid)).toBe(false)
  expect(await starting).toBeNull()
  expect(await leaseLocalBackend({ dir })).toBeNull()
})
