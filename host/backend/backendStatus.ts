import type { BackendStatus } from '../../bridge/records/backend'
import type { HttpGet } from './backendHttpGet'
import { toAcpHttpUrl } from './backendUrls'
import type { BackendLease } from './leases'
import { probeSecret } from './probes'

const local: BackendStatus = { mode: 'local', url: null, kind: 'ok', message: null }
let current = local

/** How the backend of the latest window came out; pages read it to explain a failure. */
export const backendStatus = {
  get: (): BackendStatus => current,
  set(status: BackendStatus): void {
    current = status
  },
  setLocal(): void {
    current = local
  },
}

/** A site may have gone since the window opened, or refuse the secret that it took then. */
export async function askSiteAgain(
  status: BackendStatus,
  { acpUrl, secretKey }: BackendLease,
  request: HttpGet,
): Promise<BackendStatus> {
  const answer = await probeSecret(request, toAcpHttpUrl(acpUrl), secretKey)
  if (answer.ok) return { ...status, kind: 'ok', message: null }
  const { kind, detail } = answer
  const message =
    kind === 'unauthorized'
      ? detail
      : `Could not connect to external backend at ${status.url}\n${detail}`
  return { ...status, kind, message }
}
