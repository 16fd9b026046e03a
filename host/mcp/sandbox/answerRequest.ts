import type { IncomingMessage, OutgoingHttpHeaders } from 'node:http'
import { z } from 'zod'
import { type AppPages, maxUploadBytes } from './appPages'
import type { ProxyPage, ProxyPages } from './proxyPages'

interface Answer {
  status: number
  headers: OutgoingHttpHeaders
  body: string
}

interface Stores {
  proxyPages: ProxyPages
  appPages: AppPages
}

/** Serves the proxy pages around apps, and the apps that those pages upload. */
export async function answerSandboxRequest(
  request: IncomingMessage,
  { proxyPages, appPages }: Stores,
): Promise<Answer> {
  const { method, headers } = request
  const { host = '' } = headers
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://127.0.0.1')
  if (pathname === '/mcp-app-proxy') {
    if (method !== 'GET') return refuse(405, 'Method Not Allowed')
    const page = proxyPages.find(searchParams.get('secret') ?? '')
    return page ? showPage(page, 'no-referrer') : refuse(401, 'Unauthorized')
  }
  if (pathname === '/mcp-app-guest') {
    if (method === 'POST') return storeAppPage(request, { proxyPages, appPages })
    if (method !== 'GET') return refuse(405, 'Method Not Allowed')
    const page = appPages.find(searchParams.get('nonce') ?? '', host.replace(/:\d+$/, ''))
    if (!page) return refuse(404, 'Guest content not found')
    return showPage({ html: page.html, csp: page.proxy.csp }, 'strict-origin')
  }
  return refuse(404, 'Not Found')
}

const upload = z
  .object({ secret: z.string().catch(''), html: z.string().catch('') })
  .catch({ secret: '', html: '' })

async function storeAppPage(
  request: IncomingMessage,
  { proxyPages, appPages }: Stores,
): Promise<Answer> {
  let text: string | undefined
  try {
    text = await readUpload(request)
  } catch {
    return refuse(400, 'Bad Request')
  }
  if (text === undefined) {
    return refuse(413, 'Guest HTML too large', { Connection: 'close' })
  }
  let sent: unknown
  try {
    sent = JSON.parse(text)
  } catch {
    return refuse(400, 'Invalid JSON')
  }
  const { secret, html } = upload.parse(sent)
  const proxy = proxyPages.find(secret)
  if (!proxy) return refuse(401, 'Unauthorized')
  if (!html) return refuse(400, 'Guest HTML missing')
  const { nonce } = appPages.add({ html, proxy })
  const guestUrl = `http://${proxy.hostName}:${request.socket.localPort}/mcp-app-guest?nonce=${nonce}`
  return {
    status: 200,
    headers: { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' },
    body: JSON.stringify({ nonce, guestUrl }),
  }
}

/** Undefined when the request is too large; the rest of it stays unread. */
async function readUpload(request: IncomingMessage): Promise<string | undefined> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request.iterator({ destroyOnReturn: false })) {
    size += chunk.length
    if (size > maxUploadBytes) return undefined
    chunks.push(chunk)
  }
  return Buffer.concat(chunks).toString('utf8')
}

const showPage = (
  { html, csp }: Pick<ProxyPage, 'html' | 'csp'>,
  referrerPolicy: string,
): Answer => ({
  status: 200,
  headers: {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
    'Referrer-Policy': referrerPolicy,
    'Content-Security-Policy': csp,
  },
  body: html,
})

const refuse = (status: number, body: string, headers: OutgoingHttpHeaders = {}): Answer => ({
  status,
  headers: {
    'Content-Type': 'text/plain; charset=utf-8',
    'Cache-Control': 'no-store',
    'Referrer-Policy': 'no-referrer',
    ...headers,
  },
  body,
})
