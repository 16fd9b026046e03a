/*
 * Answers three HTTP routes that together show an MCP app inside nested frames. The proxy page,
 * fetched with the secret, posts the app's HTML and its own policy back here. The app is kept in
 * memory under a fresh nonce, and the inner frame then loads it by that nonce. So an app has to be
 * stored before its address works, and it is served with the policy that was posted with it. From
 * then on the page passes messages between its parent window and the frame.
 */
import { randomBytes } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { text } from 'node:stream/consumers'
import { z } from 'zod'
import { isSecret } from './secret'

// Serves the sandbox for MCP apps when the window's host process can't serve it.

const guests = new Map<string, { html: string; csp: string }>()
/**
 * Storing a 65th guest drops the one stored first, whose address then answers 404.
 */
const guestsKept = 64

/**
 * The policy may be an empty string, but an empty page is refused.
 */
const guestRequest = z.object({ secret: z.string(), html: z.string().min(1), csp: z.string() })

/** Handles requests for the sandbox. Returns false for all others. */
export function answerMcpAppRequest(
  { pathname, searchParams }: URL,
  request: IncomingMessage,
  response: ServerResponse,
  secret: string,
): boolean {
  // Method and path are matched together, so a POST to the proxy page's path is left to the
  // caller.
  const route = `${request.method} ${pathname}`
  if (route === 'GET /mcp-app-proxy') {
    if (isSecret(secret, searchParams.get('secret'))) {
      // The policy goes into the header and also into the page's meta tag, where the script reads
      // it to send it along with the app's HTML.
      const csp = outerPolicy(searchParams)
      // The domain filter lets no dollar sign through, so replace inserts the policy literally.
      sendPage(response, proxyPage.replace('{{OUTER_CSP}}', csp), csp)
    } else response.writeHead(401).end('Unauthorized')
  } else if (route === 'GET /mcp-app-guest') {
    const guest = guests.get(searchParams.get('nonce') ?? '')
    if (guest) sendPage(response, guest.html, guest.csp)
    else response.writeHead(404).end('Guest content not found')
  } else if (route === 'POST /mcp-app-guest') {
    // The body is read after this function has returned true. A failed read, bad JSON or a wrong
    // shape ends in 400.
    storeGuest(request, response, secret).catch(() => response.writeHead(400).end('Bad Request'))
  } else return false
  return true
}

function sendPage(response: ServerResponse, html: string, csp: string): void {
  response.writeHead(200, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
    'Content-Security-Policy': csp,
  })
  response.end(html)
}

async function storeGuest(request: IncomingMessage, response: ServerResponse, secret: string) {
  const guest = guestRequest.parse(JSON.parse(await text(request)))
  if (!isSecret(secret, guest.secret)) {
    response.writeHead(401).end('Unauthorized')
    return
  }
  // A Map iterates in insertion order, so its first key is the oldest. Loading a guest does not
  // renew its place.
  const [oldest] = guests.keys()
  if (oldest && guests.size >= guestsKept) guests.delete(oldest)
  // The frame's address carries these 32 hex digits instead of the secret.
  const nonce = randomBytes(16).toString('hex')
  guests.set(nonce, guest)
  response.writeHead(200, { 'Content-Type': 'application/json' })
  response.end(JSON.stringify({ nonce, guestUrl: `/mcp-app-guest?nonce=${nonce}` }))
}

function outerPolicy(query: URLSearchParams): string {
  // Each domain gets a leading space so that it can follow the fixed sources directly. For
  // "a.example,*,b;c" only " a.example" remains: a bare star is dropped, and the semicolon fails
  // the pattern, since it would begin a new directive. A star within a domain, as in
  // "*.a.example", passes.
  const domains = (key: string) =>
    (query.get(key) ?? '')
      .split(',')
      .filter((domain) => /^[\w:/.*[\]-]+$/.test(domain) && domain !== '*')
      .map((domain) => ` ${domain}`)
      .join('')
  // Shared by the script, style, image, font and media sources; the other lists each widen a
  // single directive.
  const resources = domains('resource_domains')
  return [
    "default-src 'none'",
    `script-src 'self' 'unsafe-inline' 'unsafe-eval' blob: data:${resources}${domains('script_domains')}`,
    `style-src 'self' 'unsafe-inline'${resources}`,
    `connect-src 'self'${domains('connect_domains')}`,
    `img-src 'self' data: blob:${resources}`,
    `font-src 'self'${resources}`,
    `media-src 'self' data: blob:${resources}`,
    `frame-src 'self'${domains('frame_domains')}`,
    "object-src 'none'",
    "form-action 'none'",
    `base-uri 'self'${domains('base_uri_domains')}`,
  ].join('; ')
}

/** The page between the window and an app: loads the app into a frame and relays messages. */
export const proxyPage = `<!doctype html>
<html>
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="{{OUTER_CSP}}">
<title>MCP App Sandbox</title>
<style>html, body, iframe { margin: 0; width: 100%; height: 100%; border: 0; overflow: hidden }</style>
</head>
<body>
<script>
  const secret = new URLSearchParams(location.search).get('secret')
  const csp = document.querySelector('meta[http-equiv]').content
  let guest
  async function store(html) {
    const body = JSON.stringify({ secret, html, csp })
    const stored = await fetch('/mcp-app-guest', { method: 'POST', body })
    if (!stored.ok) throw new Error('The app was not stored: ' + stored.status)
    return (await stored.json()).guestUrl
  }
  // A later app replaces an earlier one, even when the earlier one finishes loading last.
  async function show({ html }) {
    guest?.remove()
    const frame = guest = document.createElement('iframe')
    frame.sandbox = 'allow-scripts allow-same-origin allow-forms'
    try {
      frame.src = await store(html)
      if (frame === guest) document.body.replaceChildren(frame)
    } catch (error) {
      console.error(error)
      if (frame === guest) document.body.textContent = 'Unable to load MCP app sandbox.'
    }
  }
  addEventListener('message', ({ source, data }) => {
    if (typeof data !== 'object') return
    if (source === parent && data.method === 'ui/notifications/sandbox-resource-ready') {
      show(data.params)
    } else if (source === parent) guest?.contentWindow?.postMessage(data, '*')
    else if (guest && source === guest.contentWindow) parent.postMessage(data, '*')
  })
  parent.postMessage(
    { jsonrpc: '2.0', method: 'ui/notifications/sandbox-proxy-ready', params: {} }, '*')
</script>
</body>
</html>
`
