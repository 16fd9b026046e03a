import type { HoxProbe, HoxSite } from '../../bridge/records/hox'
import type { HttpGet } from '../backend/backendHttpGet'
import type { CertificateTrustStore } from '../backend/certificates/certificateTrustStore'
import { findBackend } from '../backend/external/externalRedirects'
import { baseOfStatusUrl } from '../backend/external/externalUrl'
import { errorText } from '../errors'
import { parseHoxSiteUrl } from './siteUrl'

const timeoutMs = 5000

interface Services {
  request: HttpGet
  trustStore: CertificateTrustStore
}

interface HoxSiteAccess {
  url?: string
  secret?: string
  /** Without a fingerprint the site's certificate is checked as for its windows. */
  certFingerprint?: string
}

/** Checks whether a site's backend would accept a chat window. */
export async function probeHoxSite(
  access: HoxSiteAccess,
  { request, trustStore }: Services,
): Promise<HoxProbe> {
  const { url, certFingerprint } = access
  if (!url?.trim()) return { ok: false, code: 'not-configured' }
  let site: HoxSite
  try {
    site = parseHoxSiteUrl(url)
  } catch {
    return { ok: false, code: 'invalid', detail: 'invalid-url' }
  }
  const endTrust = trustStore.trustSite(site.qemBase, certFingerprint)
  try {
    return await trustStore.withTrust(() => probe(site, access, request))
  } finally {
    endTrust()
  }
}

async function probe(
  site: HoxSite,
  { secret, certFingerprint }: HoxSiteAccess,
  request: HttpGet,
): Promise<HoxProbe> {
  const signal = AbortSignal.timeout(timeoutMs)
  const pinnedHostname = certFingerprint ? new URL(site.qemBase).hostname : null
  // Redirects are followed without the secret, which only the final server may get.
  const find = async (address: string) =>
    (await findBackend(request, address, pinnedHostname, signal)).url
  const ask = async (address: string) => {
    const headers = { accept: 'application/json', ...(secret && { 'X-Secret-Key': secret }) }
    return (await request(address, { headers, signal })).status
  }
  /** Status of a refused secret. `/status` needs no secret, so the ACP address has to be asked. */
  const findRefusal = async (statusUrl: string): Promise<number | undefined> => {
    const base = baseOfStatusUrl(statusUrl)
    if (!secret || !base) return undefined
    const acpUrl = await find(`${base}/acp`)
    if (new URL(acpUrl).origin !== new URL(base).origin) return undefined
    const status = await ask(acpUrl)
    return isRefusal(status) ? status : undefined
  }

  try {
    const startTime = performance.now()
    const statusUrl = await find(`${site.qemBase}/status`)
    const status = await ask(statusUrl)
    const latencyMs = Math.round(performance.now() - startTime)
    const isUp = status >= 200 && status <= 299
    const refusal = isUp ? await findRefusal(statusUrl).catch(() => undefined) : status
    if (!refusal) return { ok: true, code: 'ok', ...site, latencyMs }
    const code = isRefusal(refusal) ? 'unauthorized' : 'unreachable'
    return { ok: false, code, ...site, latencyMs, detail: `HTTP ${refusal}` }
  } catch (error) {
    return { ok: false, code: 'unreachable', ...site, detail: errorText(error) }
  }
}

const isRefusal = (status: number) => status === 401 || status === 403
