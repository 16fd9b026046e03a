import type { App, Session } from 'electron'
import type { CertificateTrustStore } from './certificateTrustStore'

const accept = 0
const refuse = -2
const leaveToPlatform = -3

/** The trust store judges the certificates of its hosts, the platform all others. */
export function installCertificateVerifier(
  sessions: Pick<Session, 'setCertificateVerifyProc'>[],
  trustStore: CertificateTrustStore,
): void {
  for (const session of sessions) {
    session.setCertificateVerifyProc(async ({ hostname, certificate, errorCode }, decide) => {
      if (!trustStore.isTrustedHost(hostname)) return decide(leaveToPlatform)
      const { fingerprint } = certificate
      const isTrusted = await trustStore.verifyHostFingerprint(
        hostname,
        fingerprint,
        errorCode === 0,
      )
      decide(isTrusted ? accept : refuse)
    })
  }
}

/** The same decision for pages whose certificate the platform has already refused. */
export function installCertificateErrorHook(
  app: Pick<App, 'on'>,
  trustStore: CertificateTrustStore,
): void {
  app.on('certificate-error', async (event, _contents, url, _error, certificate, decide) => {
    const { hostname } = new URL(url)
    if (!trustStore.isTrustedHost(hostname)) return
    event.preventDefault()
    decide(await trustStore.verifyHostFingerprint(hostname, certificate.fingerprint))
  })
}
