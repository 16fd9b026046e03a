import type { McpAppSandboxCsp, McpAppSandboxRequest } from '../../../bridge/records/backend'
import { sandboxProxyTemplate } from './sandboxProxyTemplate'

/** The page that isolates an app from the window. */
export interface Sandbox {
  url: string
  /** Whether the page reports clicks in the app in a way that the app can't fake. */
  reportsActivation: boolean
}

type Answer =
  | { ok: true; sandbox: Sandbox }
  | { ok: false; reason: 'no-credentials' | 'external-backend' | 'error' }

const isLoopback = (host: string) => /^(localhost|\[::1\]|127(\.\d{1,3}){3})$/.test(host)

/** Sandbox page of a local backend, the fallback when the host can't serve one. */
function backendSandboxUrl(acpUrl: string, secret: string, csp: McpAppSandboxCsp): string {
  const { protocol, host, pathname } = new URL(acpUrl)
  const base = pathname.replace(/\/+$/, '').replace(/\/acp$/, '')
  const url = new URL(`${protocol === 'wss:' ? 'https' : 'http'}://${host}${base}/mcp-app-proxy`)
  url.searchParams.set('secret', secret)
  const domains = {
    connect_domains: csp.connectDomains,
    resource_domains: csp.resourceDomains,
    frame_domains: csp.frameDomains,
    base_uri_domains: csp.baseUriDomains,
  }
  for (const [name, list] of Object.entries(domains)) {
    if (list?.length) url.searchParams.set(name, list.join(','))
  }
  return url.href
}

/** Finds a sandbox page for an app: the host's, or else the backend's. */
export async function resolveSandboxUrl({
  extensionName,
  resourceUri,
  csp,
}: Omit<McpAppSandboxRequest, 'templateHtml'>): Promise<Answer> {
  try {
    const templateHtml = sandboxProxyTemplate
    const app = { templateHtml, extensionName, resourceUri, csp }
    const answer = await hostBridge.startMcpAppSandbox(app)
    if (answer.ok) return { ok: true, sandbox: { url: answer.url, reportsActivation: true } }
    console.warn('[McpAppRenderer] Desktop sandbox host unavailable:', answer.message)
  } catch (error) {
    console.error('[McpAppRenderer] Desktop sandbox host failed:', error)
  }
  try {
    const [acpUrl, secret] = await Promise.all([hostBridge.getAcpUrl(), hostBridge.getSecretKey()])
    if (!acpUrl || !secret) {
      console.warn('[McpAppRenderer] Failed to get ACP URL or secret key')
      return { ok: false, reason: 'no-credentials' }
    }
    if (!isLoopback(new URL(acpUrl).hostname)) {
      console.warn('[McpAppRenderer] External ACP backend: sandbox host unavailable, degrading')
      return { ok: false, reason: 'external-backend' }
    }
    const url = backendSandboxUrl(acpUrl, secret, csp)
    return { ok: true, sandbox: { url, reportsActivation: false } }
  } catch (error) {
    console.error('[McpAppRenderer] Error fetching MCP App Proxy URL:', error)
    return { ok: false, reason: 'error' }
  }
}
