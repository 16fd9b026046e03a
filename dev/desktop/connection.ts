import { connect, type Socket } from 'node:net'
import { connect as connectTls } from 'node:tls'
import { type PresentedCertificate, platformVerdict, presentedCertificate } from './certificate'
import { toNetError } from './netError'
import { openTunnel, proxyFor } from './proxy'

interface Connection {
  socket: Socket
  /** The server's certificate. Nothing has been sent yet, so it can still be refused. */
  certificate?: PresentedCertificate
  /** Chromium's name for the certificate's error, if it has one. */
  objection?: string
}

/** Connects to the host of an address, through the proxy where there is one. */
export async function openConnection(
  url: URL,
  proxyHeaders: Record<string, string> = {},
): Promise<Connection> {
  const isSecure = url.protocol === 'https:' || url.protocol === 'wss:'
  const host = url.hostname.replace(/^\[|\]$/g, '')
  const port = Number(url.port || (isSecure ? 443 : 80))
  const proxy = proxyFor(url)
  const next = proxy ? { host: proxy.hostname, port: Number(proxy.port || 80) } : { host, port }
  const plain =
    proxy && isSecure
      ? await openTunnel(next, `${url.hostname}:${port}`, proxyHeaders)
      : await opened(connect(next), 'connect')
  if (!isSecure) return { socket: plain }

  const servername = /[a-z]/i.test(host) && !host.includes(':') ? host : undefined
  const socket = await opened(
    connectTls({ socket: plain, host, servername, rejectUnauthorized: false }),
    'secureConnect',
  )
  const certificate = presentedCertificate(socket)
  return { socket, certificate, objection: platformVerdict(socket) }
}

function opened<Opened extends Socket>(socket: Opened, event: string): Promise<Opened> {
  return new Promise((resolve, reject) => {
    socket.once('error', (error) => reject(toNetError(error)))
    socket.once(event, () => resolve(socket))
  })
}
