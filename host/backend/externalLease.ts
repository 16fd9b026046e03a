import type { BackendFailureKind, BackendStatus } from '../../bridge/records/backend'
import { errorText } from '../errors'
import type { Logger } from '../log'
import type { HttpGet } from './backendHttpGet'
import { checkExternalBackend } from './externalCheck'
import { normalizeExternalBackendUrl } from './externalUrl'
import type { BackendLease, BackendLeases } from './leases'
import { newSecret } from './secret'
import type { CertificateTrustStore } from './trustStore'

/** The server that the settings or the environment name. */
export interface ExternalBackend {
  url: string
  /** Empty when none is configured. */
  secret: string
  certFingerprint?: string
}

export type ExternalLease =
  | { outcome: 'leased'; lease: BackendLease }
  /** The server was asked and did not pass. */
  | { outcome: 'failed'; baseUrl: string; failure: string; kind: BackendFailureKind }
  /** It could not even be asked. */
  | { outcome: 'misconfigured'; message: string }

interface Services {
  trustStore: CertificateTrustStore
  /** The fingerprint that each server's certificate had last, by origin. */
  seenFingerprints: Map<string, string>
  leases: BackendLeases
  setStatus: (status: BackendStatus) => void
  registerAcpOrigin: (acpUrl: string) => { release: () => void }
  request: HttpGet
  logger: Logger
}

/** Checks an external backend and makes a lease of it. */
export async function startExternalLease(
  { url, certFingerprint, secret: configuredSecret }: ExternalBackend,
  services: Services,
): Promise<ExternalLease> {
  const { trustStore, seenFingerprints, logger } = services
  let trusted: ReturnType<CertificateTrustStore['trustHost']> | undefined
  try {
    const baseUrl = normalizeExternalBackendUrl(url)
    const { protocol, hostname, origin } = new URL(baseUrl)
    // The secret of the local backends is none of this server's business.
    const secret = configuredSecret || newSecret()
    if (protocol === 'https:') trusted = trustStore.trustHost(hostname, certFingerprint || null)

    const check = await checkExternalBackend({
      baseUrl,
      serverSecret: secret,
      pinnedHostname: certFingerprint ? hostname : null,
      request: services.request,
    })
    if (!check.ok) {
      const { failure, failureKind } = check
      const kind = failureKind ?? 'unreachable'
      services.setStatus({ mode: 'external', url: baseUrl, kind, message: failure })
      trusted?.release()
      logger.error(`External backend check failed: ${failure}`)
      return { outcome: 'failed', baseUrl, failure, kind }
    }
    services.setStatus({ mode: 'external', url: baseUrl, kind: 'ok', message: null })

    if (trusted) {
      // A certificate that another window has seen is not always asked about again. An entry left
      // without a fingerprint would then take any later certificate.
      trusted.trust.fingerprint ??= seenFingerprints.get(origin) ?? null
      if (trusted.trust.fingerprint) seenFingerprints.set(origin, trusted.trust.fingerprint)
    }
    const acpOrigin = services.registerAcpOrigin(check.acpUrl)
    const lease = services.leases.createExternal(check.acpUrl, secret, async () => {
      acpOrigin.release()
      trusted?.release()
    })
    return { outcome: 'leased', lease }
  } catch (error) {
    trusted?.release()
    logger.error('External ACP backend is misconfigured', error)
    return {
      outcome: 'misconfigured',
      message: errorText(error),
    }
  }
}
