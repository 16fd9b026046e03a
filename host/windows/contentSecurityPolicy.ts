import { codeHosting, productSite } from '../../bridge/buildSettings'
import type { ExternalQemd } from '../../bridge/settings'
import { resolveExternalBackend } from '../backend/external/resolveExternalBackend'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { webAddress } from '../webAddress'
import { windowSession } from './browsingSessions'

const localTargets = ['http', 'https', 'ws', 'wss']
const fixedTargets = [
  "'self'",
  ...localTargets.map((scheme) => `${scheme}://127.0.0.1:*`),
  ...localTargets.map((scheme) => `${scheme}://localhost:*`),
  codeHosting.api,
  codeHosting.site,
  codeHosting.assets,
  productSite,
]

const policyBeforeTargets =
  "default-src 'self';style-src 'self' 'unsafe-inline';script-src 'self' 'unsafe-inline';" +
  "img-src 'self' data: https:;connect-src "

const policyAfterTargets =
  ";object-src 'none';frame-src 'self' https: http:;font-src 'self' data: https:;" +
  "media-src 'self' blob: data: mediastream:;form-action 'none';base-uri 'self';" +
  "manifest-src 'self';worker-src 'self';"

/** External backends in use. Two windows on the same one have an entry each. */
const acpOrigins = new Set<{ origin: string; insecure: boolean }>()

/** Allows pages to connect to an external backend until the returned handle is released. */
export function registerAcpOrigin(acpUrl: string): { release(): void } {
  const { origin, protocol } = new URL(acpUrl)
  const entry = { origin, insecure: protocol === 'ws:' }
  acpOrigins.add(entry)
  return { release: () => acpOrigins.delete(entry) }
}

export function buildWindowContentSecurityPolicy(
  external: Pick<ExternalQemd, 'enabled' | 'url'>,
): string {
  const backend = external.enabled && external.url ? backendAddress(external.url) : undefined
  const targets = [
    ...fixedTargets,
    ...[...acpOrigins].map(({ origin }) => origin),
    ...(backend ? [backend.origin, backend.origin.replace(/^http/, 'ws')] : []),
  ]
  const insecure =
    backend?.protocol === 'http:' || [...acpOrigins].some((registered) => registered.insecure)
  const upgrade = insecure ? '' : 'upgrade-insecure-requests;'
  return policyBeforeTargets + targets.join(' ') + policyAfterTargets + upgrade
}

function backendAddress(url: string): URL | undefined {
  const address = webAddress(url)
  if (!address) log.warn('Invalid external backend URL in settings, skipping CSP entry')
  return address
}

function currentExternalBackend(): Pick<ExternalQemd, 'enabled' | 'url'> {
  try {
    const backend = resolveExternalBackend(loadSettings(), process.env)
    return { enabled: backend !== undefined, url: backend?.url ?? '' }
  } catch {
    // The environment is incomplete, so no chat window can open anyway.
    return { enabled: false, url: '' }
  }
}

/** Adds the current policy to everything that the session's windows load. */
export function installContentSecurityPolicy(): void {
  windowSession().webRequest.onHeadersReceived((details, respond) => {
    // Frames inside a page, such as MCP apps, have their own policies.
    if (details.resourceType === 'subFrame') return respond({})
    const others = Object.entries(details.responseHeaders ?? {}).filter(
      ([name]) => name.toLowerCase() !== 'content-security-policy',
    )
    const policy = buildWindowContentSecurityPolicy(currentExternalBackend())
    respond({
      responseHeaders: { ...Object.fromEntries(others), 'Content-Security-Policy': [policy] },
    })
  })
}
