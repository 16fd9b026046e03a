import type { Readable } from 'node:stream'
import { net } from 'electron'

interface SecureAnswer {
  status: number
  header(name: string): string | undefined
  body: AsyncIterable<Buffer>
}

interface SecureGetOptions {
  headers?: Record<string, string>
  signal?: AbortSignal
  /** A server that the user has chosen to trust, whatever way leads to it. */
  trustedServer?: string
}

/**
 * A GET for what will run on this computer: over https: only, also after redirects. Servers on this
 * very computer may do without.
 */
export function secureGet(
  address: string,
  { headers, signal, trustedServer }: SecureGetOptions = {},
): Promise<SecureAnswer> {
  return new Promise((resolve, reject) => {
    requireSecure(address, trustedServer)
    const request = net.request({ url: address, headers, redirect: 'manual', credentials: 'omit' })
    const abandon = (reason: unknown) => {
      reject(reason)
      request.abort()
    }
    const abort = () => abandon(signal?.reason)
    signal?.addEventListener('abort', abort)
    request.on('close', () => signal?.removeEventListener('abort', abort))
    request.on('error', reject)
    request.on('redirect', (_status, _method, target) => {
      try {
        requireSecure(target, trustedServer)
        request.followRedirect()
      } catch (error) {
        abandon(error)
      }
    })
    request.on('response', (response) => {
      resolve({
        status: response.statusCode,
        header: (name) => [response.headers[name]].flat()[0],
        // The runtime's answers are streams of Node, which its types don't tell.
        body: response as unknown as Readable,
      })
    })
    request.end()
  })
}

function requireSecure(address: string, trustedServer?: string): void {
  const { protocol, hostname, origin } = new URL(address)
  if (trustedServer && origin === new URL(trustedServer).origin) return
  const isThisComputer = /^(localhost|127(\.\d+){3}|\[::1\])$/.test(hostname)
  if (protocol === 'https:' || (protocol === 'http:' && isThisComputer)) return
  throw new Error(`Downloads must come over https:, not from ${address}`)
}
