import type { BackendFailureKind } from '../../../bridge/records/backend'
import { errorText } from '../../errors'
import type { HttpGet } from '../backendHttpGet'
import { toAcpWebSocketUrl } from '../backendUrls'
import { probeAcpAddress, probeSecret, probeStatus } from './externalProbes'
import { baseOfStatusUrl, normalizeExternalBackendUrl } from './externalUrl'
import { retryProbe } from './retryProbe'

interface ExternalCheck {
  baseUrl: string
  serverSecret: string
  /** Set when a certificate fingerprint is configured: redirects must then stay on this host. */
  pinnedHostname: string | null
  request: HttpGet
  /** How long each step is retried, if not as usual. */
  retryWindowMs?: number
}

type StepName = 'URL' | 'Reachable' | 'Redirect' | 'Secret key'

interface Step {
  name: StepName
  ok: boolean
  detail: string
}

type ExternalCheckResult =
  | { ok: true; steps: Step[]; acpUrl: string }
  | { ok: false; steps: Step[]; failure: string; failureKind: BackendFailureKind | null }

/** Finds the ACP address of an external backend, or the first problem with it. */
export async function checkExternalBackend(check: ExternalCheck): Promise<ExternalCheckResult> {
  const { request, serverSecret, retryWindowMs } = check
  const pinnedHostname = check.pinnedHostname?.toLowerCase() ?? null
  const steps: Step[] = []
  const passed = (name: StepName, detail: string) => steps.push({ name, ok: true, detail })
  const failed = (
    name: StepName,
    detail: string,
    failureKind: BackendFailureKind | null = null,
  ): ExternalCheckResult => {
    steps.push({ name, ok: false, detail })
    return { ok: false, steps, failure: `${name}: ${detail}`.trim(), failureKind }
  }

  let base: string
  try {
    base = normalizeExternalBackendUrl(check.baseUrl)
  } catch (error) {
    return failed('URL', errorText(error))
  }
  passed('URL', base)

  const status = await retryProbe(
    () => probeStatus(request, `${base}/status`, pinnedHostname),
    retryWindowMs,
  )
  if (!status.ok) return failed('Reachable', status.detail, status.kind)
  passed('Reachable', status.detail)

  const finalBase = baseOfStatusUrl(status.resolvedUrl)
  if (finalBase === null) {
    const problem = `/status resolved to ${status.resolvedUrl}, so the ACP path cannot be derived from it.`
    return failed('Redirect', problem)
  }
  if (finalBase !== base) passed('Redirect', `Followed to ${finalBase}.`)

  const acp = await retryProbe(
    () => probeAcpAddress(request, `${finalBase}/acp`, pinnedHostname),
    retryWindowMs,
  )
  if (!acp.ok) return failed('Secret key', acp.detail, acp.kind)
  // The secret is meant for the server that answered /status, so check this before sending it.
  const origins = [finalBase, acp.resolvedUrl].map((url) => new URL(url).origin)
  if (origins[0] !== origins[1]) {
    return failed(
      'Redirect',
      `/status and /acp resolved to different origins (${origins.join(' and ')}).`,
    )
  }
  const secret = await retryProbe(
    () => probeSecret(request, acp.resolvedUrl, serverSecret),
    retryWindowMs,
  )
  if (!secret.ok) return failed('Secret key', secret.detail, secret.kind)
  passed('Secret key', secret.detail)
  return { ok: true, steps, acpUrl: toAcpWebSocketUrl(acp.resolvedUrl, serverSecret) }
}
