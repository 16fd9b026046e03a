import type { App, Session } from 'electron'
import type { CertificateTrustStore } from './trustStore'

const accept = 0
const refuse = -2
const leaveToPlatform = -3

/** Certificates of trusted hosts are judged by their fingerprint, all others by the platform. */
export function installCertificateVerifier(
  sessions: Pick<Session, 'setCertificateVerifyProc'>[],
  trustStore: CertificateTrustStore,
): void {
  for (const session of sessions) {
    session.setCertificateVerifyProc(({ hostname, certificate }, decide) => {
      if (!trustStore.isTrustedHost(hostname)) decide(leaveToPlatform)
      else
        decide(
          trustStore.verifyHostFingerprint(hostname, certificate.fingerprint) ? accept : refuse,
        )
    })
  }
}

/** The same decision for pages whose certificate the platform has already refused. */
export function installCertificateErrorHook(
  app: Pick<App, 'on'>,
  trustStore: CertificateTrustStore,
): void {
  app.on('certificate-error', (event, _contents, url, _error, certificate, decide) => {
    const { hostname } = new URL(url)
    if (!trustStore.isTrustedHost(hostname)) return
    event.preventDefault()
    decide(trustStore.verifyHostFingerprint(hostname, certificate.fingerprint))
  })
}
