/*
 * Starts real child processes from short scripts and checks how leases on them are given, replaced
 * and ended. The tests share the module's lease collection and its quit signal, so the last one
 * must stay last: once it has called endAllBackends, leaseLocalBackend returns null for the rest
 * of the run.
 */
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { createServer } from 'node:net'
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { isRunning } from '../system/isRunning'
import { testFolder } from '../testFolder'
import { backendLeases, endAllBackends, isStartingBackend, leaseLocalBackend } from './backends'
import { keepSchedulesRunning } from './keepSchedulesRunning'
import { registerBackend } from './register'
import { goodBackend, recordedStart, useTestBackend } from './testBackend'

beforeAll(() => {
  vi.stubEnv('XDG_CONFIG_HOME', '/no/such/folder')
  registerBackend()
})
beforeEach(() => void vi.stubEnv('XDG_CONFIG_HOME', testFolder()))

test('without windows a backend runs the schedules, and is restarted when it exits', async () => {
  // Only the performance clock is faked. The other timers stay real, as actual processes have to
  // start and exit meanwhile.
  vi.useFakeTimers({ toFake: ['performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const folder = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const runningBackend = (previous?: number) =>
    vi.waitFor(() => {
      // After a kill, the record may still be that of the old process. Comparing the pid makes
      // waitFor try again until the replacement has written its own.
      const { pid } = recordedStart(folder)
      expect(pid).not.toBe(previous)
      expect(backendLeases.hasRunning()).toBe(true)
      return pid
    })
  keepSchedulesRunning()
  const first = await runningBackend()

  // By the faked clock the first backend has run for a minute when it is killed, and a successor
  // is expected. The second gets no such jump, and the test then waits for the lease count to
  // reach 0.
  vi.advanceTimersByTime(60_000)
  process.kill(first, 'SIGKILL')
  const second = await runningBackend(first)
  process.kill(second, 'SIGKILL')
  await vi.waitFor(() => expect(backendLeases.activeLeaseCount).toBe(0))
})

test('a window does not wait for a proxy script that is out of reach', async () => {
  // Accepts connections but never answers, so a request for the proxy script hangs instead of
  // failing at once.
  const silent = createServer().listen(0, '127.0.0.1')
  onTestFinished(() => void silent.close())
  await once(silent, 'listening')
  const { port } = silent.address() as AddressInfo
  vi.stubEnv('auto_proxy', `http://127.0.0.1:${port}/proxy.pac`)
  const dir = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const leased = await leaseLocalBackend({ dir })
  expect(leased?.lease.exited).toBe(false)
  if (leased) await backendLeases.cleanupLease(leased.lease)
})

test('quitting ends the backends of all windows, including those still starting', async () => {
  const dir = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const windows = await Promise.all([leaseLocalBackend({ dir }), leaseLocalBackend({ dir })])
  expect(windows.map((leased) => leased?.workingDir)).toEqual([dir, dir])
  expect(backendLeases.activeLeaseCount).toBe(2)

  // Stays alive without ever reporting that it is ready, which keeps this start pending until
  // quitting aborts it.
  const slow = useTestBackend('setInterval(() => {}, 1000)')
  const starting = leaseLocalBackend({ dir: slow })
  // Else another one would be started for the schedules.
  expect(isStartingBackend()).toBe(true)
  // The process must exist before quitting, or there would be no pid to check below.
  await vi.waitFor(() => recordedStart(slow))

  await endAllBackends()
  expect(windows.every((leased) => leased?.lease.exited)).toBe(true)
  expect(isRunning(recordedStart(slow).pid)).toBe(false)
  // The aborted start ends in null, not in a rejection, because leaseLocalBackend checks the quit
  // signal before it logs and rethrows.
  expect(await starting).toBeNull()
  expect(await leaseLocalBackend({ dir })).toBeNull()
})
