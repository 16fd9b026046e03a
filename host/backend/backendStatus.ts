import type { BackendStatus } from '../../bridge/records/backend'
import type { HttpGet } from './backendHttpGet'
import { toAcpHttpUrl } from './backendUrls'
import { probeSecret } from './external/externalProbes'
import type { BackendLease } from './leases'

const local: BackendStatus = { mode: 'local', url: null, kind: 'ok', message: null }
let current = local

/** Result of the latest window's backend start; pages read it to explain a failure. */
export const backendStatus = {
  get: (): BackendStatus => current,
  set(status: BackendStatus): void {
    current = status
  },
  setLocal(): void {
    current = local
  },
}

/** Checks again, because the site may have gone or changed its secret since the window opened. */
export async function recheckExternalBackend(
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
