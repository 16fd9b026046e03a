import { get, request } from 'node:http'
import type { Socket } from 'node:net'
import type { ProxyConfig } from 'electron'

let rules = ''
let bypassRules = ''

/** Sets the proxy for all sessions, because all windows share one Chromium. */
export function setProxy(config: ProxyConfig): void {
  const { proxyRules = '', proxyBypassRules = '', ...others } = config
  if (/[=;,]/.test(proxyRules) || Object.keys(others).length > 0) {
    throw new Error('dev/desktop: a proxy is one address for all schemes in `proxyRules`.')
  }
  rules = proxyRules
  bypassRules = proxyBypassRules
}

export const proxySwitches = (): string[] =>
  rules ? [`--proxy-server=${rules}`, `--proxy-bypass-list=${bypassRules}`] : []

let script: Promise<void> | undefined

/**
 * Resolves when the system's proxy script has arrived or failed. Until then Chromium holds back all
 * requests, also to this computer. On Linux the variable `auto_proxy` names such a script.
 */
export function proxyScript(): Promise<void> {
  const address = process.env.auto_proxy
  if (!address || rules) return Promise.resolve()
  script ??= new Promise((resolve) => {
    const settle = () => resolve()
    const call = get(address, { timeout: 30_000 }, (answer) => answer.resume().on('close', settle))
    call.on('timeout', () => call.destroy()).on('error', settle)
  })
  return script
}

const isLoopback = (host: string) => /^(localhost|127(\.\d+){3}|\[::1\])$/.test(host)

/** Like Chromium, asks no proxy whose address has a path or a user, or a scheme it doesn't know. */
export function proxyFor({ hostname }: URL): URL | undefined {
  const [, scheme = 'http', server] =
    /^(?:(https?|socks[45]?):\/\/)?([^/@]+)$/.exec(rules.trim()) ?? []
  if (!server || isLoopback(hostname) || isBypassed(hostname)) return undefined
  return new URL(`${scheme}://${server}`)
}

/** A name stands for one host, a name with a dot before it for its subdomains. */
const isBypassed = (hostname: string): boolean =>
  bypassRules
    .split(/[,;\s]+/)
    .some((rule) =>
      /^\*?\./.test(rule)
        ? hostname.endsWith(rule.replace('*', ''))
        : rule === '*' || rule === hostname,
    )

/** The proxy wants a name and password first. */
export class ProxyLoginError extends Error {}

/** A connection through the proxy to the given host and port. */
export function openTunnel(
  proxy: { host: string; port: number },
  target: string,
  headers: Record<string, string>,
): Promise<Socket> {
  return new Promise((resolve, reject) => {
    const call = request({ ...proxy, method: 'CONNECT', path: target, headers })
    call.on('error', reject)
    call.on('connect', ({ statusCode }, socket) => {
      if (statusCode === 200) resolve(socket)
      else if (statusCode === 407) reject(new ProxyLoginError('net::ERR_PROXY_AUTH_REQUESTED'))
      else reject(new Error('net::ERR_TUNNEL_CONNECTION_FAILED'))
    })
    call.end()
  })
}
