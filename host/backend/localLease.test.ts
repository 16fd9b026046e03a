import { type AddressInfo, createServer } from 'node:net'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import type { Logger } from '../log'
import { isRunning } from '../system/isRunning'
import { CertificateTrustStore } from './certificates/certificateTrustStore'
import { BackendLeases } from './leases'
import { startLocalLease } from './localLease'
import {
  fetchTrustedBy,
  goodBackend,
  recordedStart,
  recordingLogger,
  useTestBackend,
} from './testBackend'

function leasesWithTrust() {
  const trustStore = new CertificateTrustStore()
  const leases = new BackendLeases(recordingLogger())
  const lease = (dir: string, logger = recordingLogger() as Logger) =>
    startLocalLease({
      dir,
      serverSecret: 'secret',
      isPackaged: false,
      logger,
      diagnosticsDir: join(dir, 'startup'),
      readinessFetch: fetchTrustedBy(trustStore),
      trustStore,
      leases,
    })
  return { trustStore, leases, lease }
}

test('backends that start together are each trusted by their own certificate', async () => {
  const folder = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const { trustStore, leases, lease } = leasesWithTrust()
  const started = await Promise.all([1, 2, 3, 4].map(() => lease(folder)))

  const open = fetchTrustedBy(trustStore)
  for (const { lease } of started) {
    const status = lease.acpUrl.replace('wss:', 'https:').replace('/acp', '/status')
    expect((await open(status, { signal: AbortSignal.timeout(2000) })).ok).toBe(true)
  }
  // No other certificate is accepted in its place.
  expect(await trustStore.verifyHostFingerprint('127.0.0.1', 'AB:CD')).toBe(false)

  await leases.cleanupAll()
  expect(started.every(({ lease }) => lease.exited)).toBe(true)
  expect(trustStore.isTrustedHost('127.0.0.1')).toBe(false)
})

test('a backend whose port was taken before it could listen starts on another one', async () => {
  const folder = useTestBackend(`${goodBackend}; serve.then(printFingerprint)`)
  const { leases, lease } = leasesWithTrust()
  const log = recordingLogger()
  const other = createServer()
  const info: typeof log.info = (text) => {
    const [, port] = /^Starting qem serve .* on port (\d+)/.exec(String(text)) ?? []
    if (port && !other.listening) other.listen(Number(port), '127.0.0.1')
  }
  const started = await lease(folder, { ...log, info })
  expect(started.lease.acpUrl).not.toContain(`:${(other.address() as AddressInfo).port}/`)
  other.close()
  await leases.cleanupAll()
})

test("a backend that prints another certificate's fingerprint is stopped", async () => {
  const folder = useTestBackend(`${goodBackend}; serve.then(() => printFingerprint('AB:CD'))`)
  const { trustStore, leases, lease } = leasesWithTrust()
  await expect(lease(folder)).rejects.toThrow(
    'qem serve TLS certificate fingerprint did not match readiness probe',
  )
  await vi.waitFor(() => expect(isRunning(recordedStart(folder).pid)).toBe(false))
  expect(trustStore.isTrustedHost('127.0.0.1')).toBe(false)
  expect(leases.activeLeaseCount).toBe(0)
})
