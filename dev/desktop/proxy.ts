import { request } from 'node:http'
import type { Socket } from 'node:net'
import type { ProxyConfig } from 'electron'

interface Proxy {
  server: URL
  bypass: string[]
}

let proxy: Proxy | undefined

/** One proxy for everything here, as all windows share one Chromium. */
export function setProxy(config: ProxyConfig): void {
  const { proxyRules = '', proxyBypassRules = '', ...others } = config
  if (/[=;,]/.test(proxyRules) || Object.keys(others).length > 0) {
    throw new Error('dev/desktop: a proxy is one address for all schemes in `proxyRules`.')
  }
  const server = proxyRules.includes('://') ? proxyRules : `http://${proxyRules}`
  const bypass = proxyBypassRules.split(/[,;\s]+/).filter(Boolean)
  proxy = proxyRules ? { server: new URL(server), bypass } : undefined
}

export function proxySwitches(): string[] {
  if (!proxy) return []
  const { server, bypass } = proxy
  return [`--proxy-server=${server.origin}`, `--proxy-bypass-list=${bypass.join(';')}`]
}

const isLoopback = (host: string) => /^(localhost|127(\.\d+){3}|\[::1\])$/.test(host)

export function proxyFor({ hostname }: URL): URL | undefined {
  if (!proxy || isLoopback(hostname)) return undefined
  const bypassed = proxy.bypass.some((rule) => {
    const domain = rule.replace(/^\*?\./, '')
    return rule === '*' || hostname === domain || hostname.endsWith(`.${domain}`)
  })
  return bypassed ? undefined : proxy.server
}

/** A connection through the proxy to the given host and port. */
export function openTunnel(proxy: { host: string; port: number }, target: string): Promise<Socket> {
  return new Promise((resolve, reject) => {
    const call = request({ ...proxy, method: 'CONNECT', path: target })
    call.on('error', reject)
    call.on('connect', ({ statusCode }, socket) => {
      if (statusCode === 200) resolve(socket)
      else reject(new Error('net::ERR_TUNNEL_CONNECTION_FAILED'))
    })
    call.end()
  })
}
