import { createServer, type OutgoingHttpHeaders, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { chromium } from 'playwright-core'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { McpAppSandboxRequest } from '../../../bridge/records/backend'
import { proxyPage } from '../../../dev/agent/mcpAppProxy'
import { findChromium } from '../../../dev/desktop/chromium'
import { testFolder } from '../../testFolder'
import { buildWindowContentSecurityPolicy } from '../../windows/contentSecurityPolicy'
import { McpAppSandboxHost } from './sandboxHost'

// Its own user-data folder, and so ports that no other application uses.
beforeEach(() => void vi.stubEnv('XDG_CONFIG_HOME', testFolder()))
afterEach(() => void vi.unstubAllEnvs())

const notes = { templateHtml: proxyPage, extensionName: 'notes', resourceUri: 'ui://notes' }

function createSandbox(): McpAppSandboxHost {
  const sandbox = new McpAppSandboxHost()
  onTestFinished(() => sandbox.close())
  return sandbox
}

async function serve(body: string, headers: OutgoingHttpHeaders): Promise<string> {
  const server = createServer((_request, response) => response.writeHead(200, headers).end(body))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => {
    server.close()
    server.closeAllConnections()
  })
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}

/** An app that tries to access a service, its proxy page and the other apps. */
const curiousApp = (title: string, service: string) => `<!doctype html><title>${title}</title>
<script>
  const attempt = async (act) => { try { return await act() } catch (error) { return error.name } }
  const explore = async () => ({
    service: await attempt(async () => (await fetch('${service}')).text()),
    proxy: await attempt(() => parent.location.search),
    apps: await Promise.all([0, 1].map((n) => attempt(() => parent.parent[n][0].document.title))),
  })
  onmessage = async () => parent.postMessage({ found: await explore() }, '*')
  parent.postMessage({ loaded: true }, '*')
</script>`

/** Shows apps as a chat does. Once all are loaded, they try what they can access. */
const windowPage = (apps: { proxy: string; html: string }[]) => `<!doctype html><body><script>
  const apps = ${JSON.stringify(apps).replaceAll('</', '<\\/')}
  const frames = apps.map(({ proxy }) => {
    const frame = document.createElement('iframe')
    frame.sandbox = 'allow-scripts allow-same-origin allow-forms'
    frame.src = proxy
    return frame
  })
  const next = (frame, isWanted) => new Promise((resolve) => {
    addEventListener('message', ({ source, data }) => {
      if (source === frame.contentWindow && isWanted(data)) resolve(data)
    })
  })
  async function show(frame, { html }) {
    await next(frame, ({ method }) => method === 'ui/notifications/sandbox-proxy-ready')
    const loaded = next(frame, (data) => data.loaded)
    const method = 'ui/notifications/sandbox-resource-ready'
    frame.contentWindow.postMessage({ method, params: { html } }, '*')
    await loaded
  }
  async function explore(frame) {
    const answer = next(frame, (data) => data.found)
    frame.contentWindow.postMessage({}, '*')
    return (await answer).found
  }
  const shown = Promise.all(frames.map((frame, n) => show(frame, apps[n])))
  document.body.append(...frames)
  const found = shown.then(() => Promise.all(frames.map(explore)))
</script>`

test('apps shown together have separate policies, and can access neither each other nor the secret', async () => {
  const service = await serve('welcome', { 'Access-Control-Allow-Origin': '*' })
  const sandbox = createSandbox()
  const apps = [
    {
      proxy: await sandbox.start({ ...notes, csp: { connectDomains: [service] } }),
      html: curiousApp('Map', service),
    },
    {
      proxy: await sandbox.start({ ...notes, csp: { connectDomains: ['api.test'] } }),
      html: curiousApp('Notes', service),
    },
  ]
  const window = await serve(windowPage(apps), {
    'Content-Type': 'text/html',
    'Content-Security-Policy': buildWindowContentSecurityPolicy({ enabled: false, url: '' }),
  })
  const browser = await chromium.launch({ executablePath: findChromium() })
  onTestFinished(() => browser.close())
  const page = await browser.newPage()
  await page.goto(window)

  expect(await page.evaluate('found')).toEqual([
    { service: 'welcome', proxy: 'SecurityError', apps: ['Map', 'SecurityError'] },
    { service: 'TypeError', proxy: 'SecurityError', apps: ['SecurityError', 'Notes'] },
  ])
})

interface Ask {
  method?: string
  host?: string
  body?: string
}

/** Sends a request to the sandbox's server under any host name, without resolving it. */
const ask = (url: string, { method = 'GET', host, body }: Ask = {}) =>
  new Promise<{ status?: number; policy?: string; body: string }>((resolve, reject) => {
    const { port, pathname, search } = new URL(url)
    const path = pathname + search
    const headers = host ? { host } : {}
    // Without the default agent: it would reuse connections of an earlier sandbox on the same port.
    const options = { agent: false, host: '127.0.0.1', port, path, method, headers }
    const sent = request(options, async (response) => {
      const policy = [response.headers['content-security-policy']].flat()[0]
      resolve({ status: response.statusCode, policy, body: await text(response) })
    })
    sent.on('error', reject).end(body)
  })

async function storeApp(proxy: string, app: object) {
  const { origin, searchParams } = new URL(proxy)
  const body = JSON.stringify({ secret: searchParams.get('secret'), ...app })
  const answer = await ask(`${origin}/mcp-app-guest`, { method: 'POST', body })
  const { guestUrl = '' } = answer.status === 200 ? JSON.parse(answer.body) : {}
  return { ...answer, guestUrl, host: guestUrl && new URL(guestUrl).host }
}

test('an app is served with the policy of its proxy page, whatever the request says', async () => {
  const proxy = await createSandbox().start({ ...notes, csp: { frameDomains: ['maps.test'] } })
  const { policy, body } = await ask(proxy)
  expect(policy).toContain("frame-src 'self' http://*.localhost:")
  expect(policy).toContain(' maps.test;')
  expect(body).toContain(policy)

  const { guestUrl, host } = await storeApp(proxy, { html: '<p>app', csp: 'default-src *' })
  expect(await ask(guestUrl, { host })).toEqual({ status: 200, policy, body: '<p>app' })
  // With the origin of the proxy page, the app could read the secret.
  expect(await ask(guestUrl)).toMatchObject({ status: 404, body: 'Guest content not found' })
})

test('an app can load itself again days later, until 64 others have been loaded', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const proxy = await createSandbox().start(notes)
  const store = (number: number) => storeApp(proxy, { html: `<p>${number}` })
  const load = async ({ guestUrl, host }: Awaited<ReturnType<typeof store>>) =>
    (await ask(guestUrl, { host })).status
  const [first, second] = [await store(1), await store(2)]
  for (let number = 3; number <= 64; number += 1) await store(number)
  vi.advanceTimersByTime(3 * 24 * 3_600_000)
  expect(await load(first)).toBe(200)
  await store(65)
  expect([await load(first), await load(second)]).toEqual([200, 404])
})

test.each<[string, Partial<McpAppSandboxRequest>, keepsData: boolean]>([
  ['its new version', {}, true],
  ['a version with the same domains', { csp: { connectDomains: ['b.test', 'a.test'] } }, true],
  ["another extension's app", { extensionName: 'other' }, false],
  ['another app of its extension', { resourceUri: 'ui://other' }, false],
  ['an app that replaces it and may send data elsewhere', { csp: {} }, false],
])("an app's data are there for %s: %j %s", async (_, change, keepsData) => {
  const app = { ...notes, csp: { connectDomains: ['a.test', 'b.test'] } }
  const originOf = async (request: McpAppSandboxRequest, html: string) => {
    const sandbox = createSandbox()
    const { host } = await storeApp(await sandbox.start(request), { html })
    await sandbox.close()
    return host
  }
  const before = await originOf(app, '<p>old')
  expect((await originOf({ ...app, ...change }, '<p>new')) === before).toBe(keepsData)
})

test('a start in which other programs have the port leaves it to the next one', async () => {
  const portOf = async () => {
    const sandbox = createSandbox()
    const { port } = new URL(await sandbox.start(notes))
    await sandbox.close()
    return Number(port)
  }
  const usual = await portOf()
  const other = createServer()
  await new Promise<void>((resolve) => other.listen(usual, '127.0.0.1', resolve))
  const fallback = await portOf()
  expect(fallback).not.toBe(usual)
  // Systems can reserve ports for good.
  expect(await portOf()).toBe(fallback)
  await new Promise((resolve) => other.close(resolve))
  expect(await portOf()).toBe(usual)
})

test.each([
  ['GET', '/mcp-app-proxy?secret=guessed', 401, 'Unauthorized', ''],
  ['HEAD', '/mcp-app-proxy', 405, '', ''],
  ['GET', '/mcp-app-proxy/', 404, 'Not Found', ''],
  ['PUT', '/mcp-app-guest', 405, 'Method Not Allowed', ''],
  ['POST', '/mcp-app-guest', 400, 'Invalid JSON', '{'],
  ['POST', '/mcp-app-guest', 401, 'Unauthorized', 'null'],
  ['POST', '/mcp-app-guest', 400, 'Guest HTML missing', '{"secret":"SECRET","html":""}'],
])('%s %s: %i %s', async (method, path, status, answer, body) => {
  const { origin, searchParams } = new URL(await createSandbox().start(notes))
  const sent = body.replace('SECRET', searchParams.get('secret') ?? '')
  expect(await ask(origin + path, { method, body: sent })).toMatchObject({ status, body: answer })
})

test('an app of 16 MiB is accepted, a larger one is not', async () => {
  const proxy = await createSandbox().start(notes)
  const largest = 16_777_216 - JSON.stringify({ secret: 'x'.repeat(48), html: '' }).length
  expect((await storeApp(proxy, { html: 'x'.repeat(largest) })).status).toBe(200)
  expect(await storeApp(proxy, { html: 'x'.repeat(largest + 1) })).toMatchObject({
    status: 413,
    body: 'Guest HTML too large',
  })
})

test.each([
  ['invalid sandbox template', ''],
  ['invalid sandbox template', '{{OUTER_CSP}}'.padEnd(524_289, 'x')],
  ['sandbox template is missing the CSP placeholder', '<p>'],
])('a template is refused with "%s"', async (message, templateHtml) => {
  await expect(createSandbox().start({ templateHtml })).rejects.toThrow(message)
})
