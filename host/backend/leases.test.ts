import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { expect, test, vi } from 'vitest'
import { backendStoppedMessage } from '../../bridge/records/backend'
import { BackendLeases } from './leases'
import { recordingLogger } from './testBackend'

function localBackend(child: ChildProcess, cleanup: () => Promise<void>) {
  return {
    acpUrl: 'wss://127.0.0.1:4000/acp?token=secret',
    workingDir: '/work',
    process: child,
    certFingerprint: null,
    cleanup,
    hasExited: () => child.exitCode !== null || child.signalCode !== null,
    getExitDetails: () => ({ code: child.exitCode, signal: child.signalCode }),
  }
}

test('a backend runs until its last window closes', async () => {
  const leases = new BackendLeases(recordingLogger())
  const cleanup = vi.fn(async () => {})
  const lease = leases.createExternal('wss://server.example/acp?token=t', 't', cleanup)
  leases.attachWindow(1, lease)
  leases.attachWindow(2, lease)

  await leases.releaseWindow(1)
  expect(cleanup).not.toHaveBeenCalled()
  expect(leases.getAcpUrl(1)).toBeNull()
  expect(leases.getSecretKey(2)).toBe('t')

  await Promise.all([leases.releaseWindow(2), leases.cleanupLease(lease)])
  expect(cleanup).toHaveBeenCalledOnce()
  expect(leases.activeLeaseCount).toBe(0)
})

test('a window that opens before its backend waits until it has one or is closed', async () => {
  const leases = new BackendLeases(recordingLogger())
  const events: string[] = []
  for (const id of [1, 2]) {
    void leases.expectWindow(id)
    void leases.whenAttached(id).then(() => events.push(`${id} goes on`))
  }
  await leases.whenAttached(3)
  expect(events).toEqual([])
  leases.attachWindow(1, leases.createExternal('wss://server.example/acp', ''))
  await leases.whenAttached(1)
  expect(events).toEqual(['1 goes on'])
  await leases.releaseWindow(2)
  await leases.whenAttached(2)
  expect(events).toEqual(['1 goes on', '2 goes on'])
})

test('windows get an error once their backend has exited', async () => {
  const logger = recordingLogger()
  const leases = new BackendLeases(logger)
  const child = spawn(process.execPath, ['-e', 'setInterval(() => {}, 1000)'])
  leases.attachWindow(
    7,
    leases.create(
      localBackend(child, async () => {}),
      'secret',
    ),
  )
  expect(leases.getSecretKey(7)).toBe('secret')

  child.kill('SIGKILL')
  await once(child, 'exit')
  expect(() => leases.getAcpUrl(7)).toThrow(backendStoppedMessage)
  expect(leases.get(7)).toMatchObject({ exited: true, exitCode: null, exitSignal: 'SIGKILL' })
  expect(logger.text()).toContain('Qem ACP server exited unexpectedly')
})

test('quitting waits for every backend: without a window, already stopping or failing to', async () => {
  const logger = recordingLogger()
  const leases = new BackendLeases(logger)
  let end = () => {}
  const stopping = leases.createExternal(
    'wss://a/acp',
    '',
    () =>
      new Promise((done) => {
        end = done
      }),
  )
  leases.attachWindow(1, stopping)
  void leases.releaseWindow(1)
  const unattached = leases.createExternal('wss://b/acp', '')
  leases.createExternal('wss://c/acp', '', () => Promise.reject(new Error('no such process')))

  const left = vi.fn()
  const leaving = leases.cleanupAll().then(left)
  await vi.waitFor(() => expect(logger.text()).toContain('no such process'))
  expect(unattached.cleanedUp).toBe(true)
  expect(left).not.toHaveBeenCalled()
  end()
  await leaving
})
