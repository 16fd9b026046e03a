import { addAbortSignal } from 'node:stream'
import { connect } from 'node:tls'
import {
  type CertificateTrustStore,
  normalizeFingerprint,
} from './certificates/certificateTrustStore'
import type { BackendLease, BackendLeases } from './leases'
import { PortTakenError, type QemServeOptions, startQemServe } from './startQemServe'
import type { ReadinessFetch } from './waitForBackendReadiness'

export interface LocalLease {
  lease: BackendLease
  workingDir: string
}

interface LocalLeaseOptions extends Omit<QemServeOptions, 'tls'> {
  readinessFetch: ReadinessFetch
  trustStore: CertificateTrustStore
  leases: BackendLeases
}

/**
 * Starts a backend whose certificate the windows trust. Certificate requests of the browsing
 * sessions don't tell the port, so the certificate is read from the backend's port and trusted
 * beforehand. This keeps backends that start at the same time apart.
 *
 * Starts again on another port when a different program was faster to take the first one.
 */
export async function startLocalLease(
  options: LocalLeaseOptions,
  retries = 2,
): Promise<LocalLease> {
  const { trustStore, leases, readinessFetch, ...serve } = options
  let trusted: ReturnType<CertificateTrustStore['trustHost']> | undefined
  try {
    const backend = await startQemServe({
      ...serve,
      tls: true,
      async readinessFetch(url, init) {
        trusted ??= trustStore.trustHost('127.0.0.1', await readFingerprint(url, init.signal))
        return readinessFetch(url, init)
      },
    })
    const { certFingerprint } = backend
    if (!certFingerprint || normalizeFingerprint(certFingerprint) !== trusted?.trust.fingerprint) {
      await backend.cleanup()
      throw new Error(
        certFingerprint
          ? 'qem serve TLS certificate fingerprint did not match readiness probe'
          : 'qem serve started with TLS but did not return a certificate fingerprint',
      )
    }
    const cleanup = () => backend.cleanup().finally(trusted?.release)
    const lease = leases.create({ ...backend, cleanup }, options.serverSecret)
    return { lease, workingDir: backend.workingDir }
  } catch (error) {
    trusted?.release()
    if (error instanceof PortTakenError && retries > 0) return startLocalLease(options, retries - 1)
    throw error
  }
}

/** Fingerprint of the certificate that a server on this computer presents. */
export function readFingerprint(url: string, signal: AbortSignal): Promise<string> {
  const { hostname: host, port } = new URL(url)
  return new Promise((resolve, reject) => {
    // The certificate is self-signed; the caller compares it with what the backend prints.
    const socket = connect({ host, port: Number(port), rejectUnauthorized: false }, () => {
      resolve(socket.getPeerCertificate().fingerprint256)
      socket.destroy()
    })
    socket.once('error', reject)
    addAbortSignal(signal, socket)
  })
}
