import type { App, Session } from 'electron'
import type { CertificateTrustStore } from './certificateTrustStore'
import { isTrustedByLinux } from './linuxAuthorities'

const accept = 0
const refuse = -2
const leaveToPlatform = -3

/** The runtime's error code for a certificate of an authority that it doesn't know. */
const unknownAuthority = -202

/** The trust store decides on the certificates of its own hosts, the runtime on all others. */
export function installCertificateVerifier(
  sessions: Pick<Session, 'setCertificateVerifyProc'>[],
  trustStore: CertificateTrustStore,
): void {
  for (const session of sessions) {
    session.setCertificateVerifyProc(async ({ hostname, certificate, errorCode }, decide) => {
      const { fingerprint } = certificate
      if (!trustStore.isTrustedHost(hostname)) {
        const isAdded =
          errorCode === unknownAuthority && (await isTrustedByLinux(hostname, fingerprint))
        return decide(isAdded ? accept : leaveToPlatform)
      }
      const isTrusted = await trustStore.verifyHostFingerprint(
        hostname,
        fingerprint,
        errorCode === 0,
      )
      decide(isTrusted ? accept : refuse)
    })
  }
}

/** Makes the same decision for page loads whose certificate the runtime has already rejected. */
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
