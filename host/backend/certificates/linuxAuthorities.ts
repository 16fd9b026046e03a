import { readFile } from 'node:fs/promises'
import { isIP } from 'node:net'
import { connect } from 'node:tls'
import { normalizeFingerprint } from './certificateTrustStore'

/** Files in which Linux distributions keep the certificates of all trusted authorities. */
const bundles = [
  '/etc/ssl/certs/ca-certificates.crt',
  '/etc/pki/tls/certs/ca-bundle.crt',
  '/etc/ssl/ca-bundle.pem',
]

const timeoutMs = 5000

/**
 * Whether an authority that the administrator has added to a Linux system vouches for a host's
 * certificate. Chromium doesn't read these authorities, but companies need them. Connects to the
 * host once more, so that the whole check is left to Node's TLS.
 */
export async function isTrustedByLinux(hostname: string, fingerprint: string): Promise<boolean> {
  if (process.platform !== 'linux') return false
  const ca = await readAuthorities()
  if (!ca) return false
  return new Promise((resolve) => {
    const servername = isIP(hostname) ? undefined : hostname
    // The runtime doesn't tell the port of the request.
    const socket = connect({ host: hostname, port: 443, servername, ca, timeout: timeoutMs })
    const settle = (isTrusted: boolean) => {
      socket.destroy()
      resolve(isTrusted)
    }
    socket.once('secureConnect', () => {
      const { fingerprint256 } = socket.getPeerCertificate()
      settle(socket.authorized && fingerprint256 === normalizeFingerprint(fingerprint))
    })
    socket.on('error', () => settle(false)).once('timeout', () => settle(false))
  })
}

async function readAuthorities(): Promise<Buffer | undefined> {
  // The variable is OpenSSL's, which other programs follow too.
  for (const file of [process.env.SSL_CERT_FILE, ...bundles]) {
    const authorities = file && (await readFile(file).catch(() => undefined))
    if (authorities) return authorities
  }
  return undefined
}
