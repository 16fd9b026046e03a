import { session } from 'electron'
import { callServer } from '../web/callServer'
import { installCertificateVerifier } from './certificates/certificateHooks'
import type { CertificateTrustStore } from './certificates/certificateTrustStore'
import type { ReadinessFetch } from './waitForBackendReadiness'

/**
 * Returns a function that sends requests to backends on this computer, without a proxy. The other
 * sessions hold back all requests until the system's proxy script has arrived, or for half a minute
 * if it is out of reach.
 */
export async function prepareLocalFetch(
  trustStore: CertificateTrustStore,
): Promise<ReadinessFetch> {
  const direct = session.fromPartition('local-backends')
  installCertificateVerifier([direct], trustStore)
  await direct.setProxy({ mode: 'direct' })
  return (url, init) => callServer(url, { ...init, session: direct })
}
