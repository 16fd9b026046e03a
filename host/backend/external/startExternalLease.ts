import type { BackendFailureKind, BackendStatus } from '../../../bridge/records/backend'
import { errorText } from '../../errors'
import type { Logger } from '../../log'
import type { HttpGet } from '../backendHttpGet'
import type { CertificateTrustStore } from '../certificates/certificateTrustStore'
import type { BackendLease, BackendLeases } from '../leases'
import { newSecret } from '../secret'
import { checkExternalBackend } from './checkExternalBackend'
import { normalizeExternalBackendUrl } from './externalUrl'

/** External server from the settings or the environment. */
export interface ExternalBackend {
  url: string
  /** Empty when none is configured. */
  secret: string
  certFingerprint?: string
}

export type ExternalLease =
  | { outcome: 'leased'; lease: BackendLease }
  /** The server failed the check. */
  | { outcome: 'failed'; baseUrl: string; failure: string; kind: BackendFailureKind }
  /** The configuration is unusable, so no request was sent. */
  | { outcome: 'misconfigured'; message: string }

interface Services {
  trustStore: CertificateTrustStore
  leases: BackendLeases
  setStatus: (status: BackendStatus) => void
  registerAcpOrigin: (acpUrl: string) => { release: () => void }
  request: HttpGet
  logger: Logger
}

/** Checks an external backend and creates a lease for it. */
export async function startExternalLease(
  { url, certFingerprint, secret: configuredSecret }: ExternalBackend,
  services: Services,
): Promise<ExternalLease> {
  const { trustStore, logger } = services
  let endTrust = () => {}
  try {
    const baseUrl = normalizeExternalBackendUrl(url)
    // An external server must never get the secret of the local backends.
    const secret = configuredSecret || newSecret()
    endTrust = trustStore.trustSite(baseUrl, certFingerprint)

    const check = await trustStore.withTrust(() =>
      checkExternalBackend({
        baseUrl,
        serverSecret: secret,
        pinnedHostname: certFingerprint ? new URL(baseUrl).hostname : null,
        request: services.request,
      }),
    )
    if (!check.ok) {
      const { failure, failureKind } = check
      const kind = failureKind ?? 'unreachable'
      services.setStatus({ mode: 'external', url: baseUrl, kind, message: failure })
      endTrust()
      logger.error(`External backend check failed: ${failure}`)
      return { outcome: 'failed', baseUrl, failure, kind }
    }
    services.setStatus({ mode: 'external', url: baseUrl, kind: 'ok', message: null })

    const acpOrigin = services.registerAcpOrigin(check.acpUrl)
    const lease = services.leases.createExternal(check.acpUrl, secret, async () => {
      acpOrigin.release()
      endTrust()
    })
    return { outcome: 'leased', lease }
  } catch (error) {
    endTrust()
    logger.error('External ACP backend is misconfigured', error)
    return {
      outcome: 'misconfigured',
      message: errorText(error),
    }
  }
}
