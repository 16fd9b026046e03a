import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, expect, onTestFinished, test } from 'vitest'
import { net, session } from './electron'

afterEach(() => session.defaultSession.setProxy({}))

async function serve(
  answer: RequestListener,
): Promise<{ origin: string; server: ReturnType<typeof createServer> }> {
  const server = createServer(answer)
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => void server.close())
  return { origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`, server }
}

test('redirects are followed, told or refused as the caller wants', async () => {
  const { origin } = await serve(({ url, method }, response) => {
    if (url === '/') response.writeHead(302, { location: '/end' })
    response.end(`${method} ${url}`)
  })
  const post = { method: 'POST', body: 'text' }
  expect(await net.fetch(origin, post).then((answer) => answer.text())).toBe('GET /end')
  await expect(net.fetch(origin, { redirect: 'error' })).rejects.toThrow('Redirect was cancelled')

  const told = await new Promise((resolve) => {
    const request = net.request({ url: origin, redirect: 'manual' })
    request.on('redirect', (status, _method, target, headers) => {
      resolve([status, target, headers.location])
      request.abort()
    })
    request.end()
  })
  expect(told).toEqual([302, `${origin}/end`, ['/end']])
})

test('a request closes when it is sent; a broken answer tells so by itself', async () => {
  const { origin } = await serve((_request, response) => {
    response.writeHead(200, { 'Content-Length': 100 }).write('begin')
    setTimeout(() => response.destroy(), 20)
  })
  const events: string[] = []
  await new Promise<void>((resolve) => {
    const request = net.request(origin)
    request.on('close', () => events.push('closed'))
    request.on('response', (answer) => {
      events.push('answered')
      answer.on('error', (error: Error) => {
        events.push(error.message)
        resolve()
      })
      answer.resume()
    })
    request.end()
  })
  expect(events).toEqual(['closed', 'answered', 'net::ERR_CONNECTION_RESET'])
})

test('an abort ends a request in the middle of its answer', async () => {
  const { origin } = await serve((_request, response) => void response.write('begin'))
  const leaving = new AbortController()
  const answer = await net.fetch(origin, { signal: leaving.signal })
  leaving.abort()
  await expect(answer.text()).rejects.toThrow()
})

test('requests go through the proxy, except to the hosts that bypass it', async () => {
  const target = await serve((_request, response) => response.end('direct'))
  const proxy = await serve(({ url }, response) => response.end(`proxied ${url}`))
  const tunnels: (string | undefined)[] = []
  proxy.server.on('connect', ({ url }, client) => {
    tunnels.push(url)
    client.end('HTTP/1.1 502 Bad Gateway\r\n\r\n')
  })
  await session.defaultSession.setProxy({
    proxyRules: proxy.origin,
    proxyBypassRules: '.example.org',
  })

  const text = (url: string) => net.fetch(url).then((answer) => answer.text(), String)
  expect(await text('http://files.invalid/a?b')).toBe('proxied http://files.invalid/a?b')
  expect(await text('https://files.invalid/')).toMatch('ERR_TUNNEL_CONNECTION_FAILED')
  expect(tunnels).toEqual(['files.invalid:443'])
  expect(await text(target.origin)).toBe('direct')
  expect(await text('http://a.example.org.invalid/')).toMatch('proxied')
})
