/*
 * Sends a request through Electron's default session to a local HTTPS server whose certificate
 * comes from a private authority. The verifier falls back to the Linux authorities file, which the
 * test rewrites between two requests: first without that authority, then with it.
 */
import { once } from 'node:events'
import { writeFileSync } from 'node:fs'
import { createServer } from 'node:https'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { type ConnectionOptions, connect } from 'node:tls'
import { session } from 'electron'
import { generate } from 'selfsigned'
import { expect, onTestFinished, test, vi } from 'vitest'
import { testFolder } from '../../testFolder'
import { callServer } from '../../web/callServer'
import { installCertificateVerifier } from './certificateHooks'
import { CertificateTrustStore } from './certificateTrustStore'

// Keeps the real functions but lets the test replace connect, which the Linux check imports from
// the same module.
vi.mock('node:tls', { spy: true })

/**
 * The cA flag marks the certificate as one that may sign others. Without it the site's chain would
 * not be valid.
 */
const createAuthority = (name: string) =>
  generate([{ name: 'commonName', value: name }], {
    extensions: [{ name: 'basicConstraints', cA: true }],
  })

// On other platforms isTrustedByLinux returns false at once, so the second request could not
// succeed.
test.runIf(process.platform === 'linux')(
  'a site with a certificate of the company is reached only if the system trusts the company',
  async () => {
    const company = await createAuthority('Company')
    // Type 2 is a DNS name. Node compares it with the host it connects to, as part of the
    // authorization.
    const site = await generate([{ name: 'commonName', value: 'localhost' }], {
      ca: { key: company.private, cert: company.cert },
      extensions: [{ name: 'subjectAltName', altNames: [{ type: 2, value: 'localhost' }] }],
    })
    const options = { key: site.private, cert: site.cert }
    const server = createServer(options, (_request, response) => response.end('hello'))
    server.listen(0, '127.0.0.1')
    onTestFinished(() => void server.close())
    await once(server, 'listening')
    const { port } = server.address() as AddressInfo
    // Stands for port 443, which tests can't open.
    const tls = await vi.importActual<typeof import('node:tls')>('node:tls')
    // Only connections to port 443 are redirected to the server's port. This calls the actual
    // module, as the mocked connect would call itself without end.
    vi.mocked(connect).mockImplementation(((wanted: ConnectionOptions) =>
      tls.connect(wanted.port === 443 ? { ...wanted, port } : wanted)) as typeof connect)

    const file = join(testFolder(), 'authorities.pem')
    vi.stubEnv('SSL_CERT_FILE', file)
    const ask = async (authorities: string) => {
      writeFileSync(file, authorities)
      // The trust store is empty, so localhost is not one of its hosts and the verifier takes the
      // path through the system's authorities.
      installCertificateVerifier([session.defaultSession], new CertificateTrustStore())
      const answer = await callServer(`https://localhost:${port}/`).catch((error: Error) => error)
      return 'text' in answer ? answer.text : answer.message
    }
    const stranger = await createAuthority('Stranger')
    // The file is readable but lacks the company, so the verifier leaves the decision to the
    // platform, whose own error reaches the caller.
    expect(await ask(stranger.cert)).toBe('net::ERR_CERT_AUTHORITY_INVALID')
    expect(await ask(`${stranger.cert}\n${company.cert}`)).toBe('hello')
  },
)
