export interface LocalBackendUrls {
  httpBaseUrl: string
  statusUrl: string
  healthUrl: string
  /** Contains the secret, so only the window's page may get it. */
  acpUrl: string
  /** The same address without the secret, for logs and diagnostics. */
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

/** The HTTP address for a WebSocket one, without the secret, which is sent as a header instead. */
export function toAcpHttpUrl(acpUrl: string): string {
  const url = new URL(acpUrl)
  url.protocol = url.protocol === 'wss:' ? 'https:' : 'http:'
  url.searchParams.delete('token')
  return url.href
}
