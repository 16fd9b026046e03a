export interface LocalBackendUrls {
  httpBaseUrl: string
  statusUrl: string
  healthUrl: string
  /** Carries the secret: for the window's page only. */
  acpUrl: string
  /** The same address for logs and diagnostics. */
  redactedAcpUrl: string
}

export function buildLocalBackendUrls(
  port: number,
  secret: string,
  scheme: 'http' | 'https',
): LocalBackendUrls {
  const httpBaseUrl = `${scheme}://127.0.0.1:${port}`
  return {
    httpBaseUrl,
    statusUrl: `${httpBaseUrl}/status`,
    healthUrl: `${httpBaseUrl}/health`,
    acpUrl: toAcpWebSocketUrl(`${httpBaseUrl}/acp`, secret),
    redactedAcpUrl: toAcpWebSocketUrl(`${httpBaseUrl}/acp`, 'REDACTED'),
  }
}

export function toAcpWebSocketUrl(address: string, secret: string): string {
  const url = new URL(address)
  url.protocol = url.protocol === 'https:' ? 'wss:' : 'ws:'
  url.hash = ''
  url.searchParams.set('token', secret)
  return url.href
}

/** Where a plain request to the same address goes; without the secret, which belongs in a header. */
export function toAcpHttpUrl(acpUrl: string): string {
  const url = new URL(acpUrl)
  url.protocol = url.protocol === 'wss:' ? 'https:' : 'http:'
  url.searchParams.delete('token')
  return url.href
}
