import type { HoxProbe, HoxSite } from '../../bridge/records/hox'
import type { HttpGet } from '../backend/backendHttpGet'
import { followRedirects } from '../backend/redirects'
import type { CertificateTrustStore } from '../backend/trustStore'
import { errorText } from '../errors'
import { parseHoxSiteUrl } from './siteUrl'

const patienceMs = 5000

interface Services {
  request: HttpGet
  trustStore: CertificateTrustStore
}

interface HoxSiteAccess {
  url?: string
  secret?: string
  /** Without one, a site's certificate counts as its own, as it does for the site's windows. */
  certFingerprint?: string
}

/** Asks a site's backend whether it would take a chat window. */
export async function probeHoxSite(
  { url, secret, certFingerprint }: HoxSiteAccess,
  { request, trustStore }: Services,
): Promise<HoxProbe> {
  if (!url?.trim()) return { ok: false, code: 'not-configured' }
  let site: HoxSite
  try {
    site = parseHoxSiteUrl(url)
  } catch {
    return { ok: false, code: 'invalid', detail: 'invalid-url' }
  }

  const { protocol, hostname } = new URL(site.qemBase)
  const trusted =
    protocol === 'https:' ? trustStore.trustHost(hostname, certFingerprint || null) : undefined
  const begun = performance.now()
  try {
    const signal = AbortSignal.timeout(patienceMs)
    const pinnedHostname = certFingerprint ? hostname : null
    // The way is found without the secret, which is for the server at its end only.
    const found = await followRedirects(request, `${site.qemBase}/status`, pinnedHostname, signal)
    const headers = { accept: 'application/json', ...(secret && { 'X-Secret-Key': secret }) }
    const { status } = await request(found.url, { headers, signal })
    const latencyMs = Math.round(performance.now() - begun)
    if (status >= 200 && status < 300) return { ok: true, code: 'ok', ...site, latencyMs }
    const code = status === 401 || status === 403 ? 'unauthorized' : 'unreachable'
    return { ok: false, code, ...site, latencyMs, detail: `HTTP ${status}` }
  } catch (error) {
    return { ok: false, code: 'unreachable', ...site, detail: errorText(error) }
  } finally {
    trusted?.release()
  }
}
