import { X509Certificate } from 'node:crypto'
import { once } from 'node:events'
import { createServer } from 'node:https'
import type { AddressInfo } from 'node:net'
import { generate } from 'selfsigned'
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { buildWindowContentSecurityPolicy } from '../windows/contentSecurityPolicy'
import { backendStatus } from './backendStatus'
import {
  backendLeases,
  leaseExternalBackend,
  localBackendSecret,
  registerBackend,
  trustStore,
} from './backends'

beforeAll(registerBackend)

/** A server that takes one secret, or any when none is given. */
async function startServer(accepted?: string) {
  vi.stubEnv('XDG_CONFIG_HOME', testFolder())
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'qem' }])
  const secrets: unknown[] = []
  const server = createServer({ key, cert }, (request, response) => {
    const secret = request.headers['x-secret-key']
    if (secret) secrets.push(secret)
    const welcome = secret && (!accepted || secret === accepted)
    response.writeHead(request.url === '/status' ? 200 : welcome ? 406 : 401).end()
  }).listen(0, '127.0.0.1')
  onTestFinished(() => void server.close())
  await once(server, 'listening')
  const url = `https://127.0.0.1:${(server.address() as AddressInfo).port}`
  return { url, secrets, fingerprint: new X509Certificate(cert).fingerprint256 }
}

test('windows on one server trust its certificate alone, until the last of them closes', async () => {
  const { url, secrets, fingerprint } = await startServer()
  const [first, second] = [
    await leaseExternalBackend({ url, secret: '' }),
    await leaseExternalBackend({ url, secret: '' }),
  ]
  if (first.outcome !== 'leased' || second.outcome !== 'leased') throw new Error('not leased')
  expect(second.lease.acpUrl).toBe(`${url.replace('https', 'wss')}/acp?token=${secrets[1]}`)
  expect(secrets).not.toContain(localBackendSecret)
  expect(backendStatus.get()).toEqual({ mode: 'external', url, kind: 'ok', message: null })

  const acpOrigin = url.replace('https', 'wss')
  await backendLeases.cleanupLease(first.lease)
  expect(trustStore.verifyHostFingerprint('127.0.0.1', 'AB:CD')).toBe(false)
  expect(trustStore.verifyHostFingerprint('127.0.0.1', fingerprint)).toBe(true)
  const none = { enabled: false, url: '' }
  expect(buildWindowContentSecurityPolicy(none)).toContain(acpOrigin)
  await backendLeases.cleanupLease(second.lease)
  expect(trustStore.isTrustedHost('127.0.0.1')).toBe(false)
  expect(buildWindowContentSecurityPolicy(none)).not.toContain(acpOrigin)
})

test.each([
  { name: 'the wrong secret', choice: { secret: 'old' }, kind: 'unauthorized' },
  {
    name: 'another certificate',
    choice: { secret: 'new', certFingerprint: 'AB:CD' },
    kind: 'unreachable',
  },
])('a server that meets $name is not leased and not trusted', async ({ choice, kind }) => {
  const { url } = await startServer('new')
  const answer = await leaseExternalBackend({ url, ...choice })
  expect(answer).toMatchObject({ outcome: 'failed', baseUrl: url, kind })
  expect(backendStatus.get()).toMatchObject({ mode: 'external', url, kind })
  expect(trustStore.isTrustedHost('127.0.0.1')).toBe(false)
  expect(backendLeases.activeLeaseCount).toBe(0)
})
