import { X509Certificate } from 'node:crypto'
import { once } from 'node:events'
import { createServer } from 'node:https'
import type { AddressInfo } from 'node:net'
import { dialog } from 'electron'
import { generate } from 'selfsigned'
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { testFolder } from '../../testFolder'
import { buildWindowContentSecurityPolicy } from '../../windows/contentSecurityPolicy'
import { backendStatus } from '../backendStatus'
import { backendLeases, leaseExternalBackend, localBackendSecret, trustStore } from '../backends'
import { registerBackend } from '../register'

beforeAll(registerBackend)
const askUser = vi.spyOn(dialog, 'showMessageBox')
const answerUser = (response: number) =>
  askUser.mockReset().mockResolvedValue({ response, checkboxChecked: false })
const [trust, refuse] = [0, 1]

beforeEach(() => {
  vi.stubEnv('XDG_CONFIG_HOME', testFolder())
  answerUser(refuse)
})

/** Starts a server that accepts only this secret, or any if none is given. */
async function startServer(accepted?: string, port = 0) {
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'qem' }])
  const secrets: unknown[] = []
  const server = createServer({ key, cert }, (request, response) => {
    const secret = request.headers['x-secret-key']
    if (secret) secrets.push(secret)
    const welcome = secret && (!accepted || secret === accepted)
    response.writeHead(request.url === '/status' ? 200 : welcome ? 406 : 401).end()
  }).listen(port, '127.0.0.1')
  const stop = () => {
    server.closeAllConnections()
    server.close()
  }
  onTestFinished(stop)
  await once(server, 'listening')
  const url = `https://127.0.0.1:${(server.address() as AddressInfo).port}`
  return { url, secrets, stop, fingerprint: new X509Certificate(cert).fingerprint256 }
}

test('only the server’s own certificate is trusted, until its last window closes', async () => {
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
  expect(await trustStore.verifyHostFingerprint('127.0.0.1', 'AB:CD')).toBe(false)
  expect(await trustStore.verifyHostFingerprint('127.0.0.1', fingerprint)).toBe(true)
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
])('a server that sees $name gets no lease and is not trusted', async ({ choice, kind }) => {
  const { url } = await startServer('new')
  const answer = await leaseExternalBackend({ url, ...choice })
  expect(answer).toMatchObject({ outcome: 'failed', baseUrl: url, kind })
  expect(backendStatus.get()).toMatchObject({ mode: 'external', url, kind })
  expect(trustStore.isTrustedHost('127.0.0.1')).toBe(false)
  expect(backendLeases.activeLeaseCount).toBe(0)
})

test('a site with a new certificate gets the secret only if the user trusts it', async () => {
  const first = await startServer()
  const lease = () => leaseExternalBackend({ url: first.url, secret: 'sesame' })
  expect(await lease()).toMatchObject({ outcome: 'leased' })
  expect(askUser).not.toHaveBeenCalled()
  first.stop()

  const restart = () => startServer('sesame', Number(new URL(first.url).port))
  for (const [answer, outcome, secrets] of [
    [refuse, 'failed', []],
    [trust, 'leased', ['sesame']],
  ] as const) {
    answerUser(answer)
    const next = await restart()
    expect(await lease()).toMatchObject({ outcome })
    expect(askUser).toHaveBeenCalledOnce()
    expect(next.secrets).toEqual(secrets)
    next.stop()
  }
  await backendLeases.cleanupAll()
})
