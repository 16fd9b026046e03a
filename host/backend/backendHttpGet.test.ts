import { once } from 'node:events'
import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { backendHttpGet } from './backendHttpGet'

async function listen(answer: RequestListener): Promise<string> {
  const server = createServer(answer).listen(0, '127.0.0.1')
  onTestFinished(() => {
    server.closeAllConnections()
    server.close()
  })
  await once(server, 'listening')
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}

test('a redirect is returned, not followed', async () => {
  const paths: unknown[] = []
  const url = await listen((request, response) => {
    paths.push(request.url)
    response.writeHead(302, { location: '/elsewhere' }).end()
  })
  const answer = await backendHttpGet(`${url}/status`, {})
  expect(answer).toMatchObject({ status: 302, location: `${url}/elsewhere` })
  expect(paths).toEqual(['/status'])
})

test('a redirect without a target is still returned as a redirect', async () => {
  const url = await listen((_request, response) => response.writeHead(302).end())
  expect(await backendHttpGet(url, {})).toMatchObject({ status: 302, location: null })
})

test('an answer contains its headers and the beginning of its body', async () => {
  const url = await listen((request, response) => {
    response.writeHead(401, 'Go away', { 'X-Proxy': 'none' })
    response.end(`${request.headers['x-secret-key']} is wrong${'.'.repeat(100_000)}`)
  })
  const answer = await backendHttpGet(url, { headers: { 'X-Secret-Key': 'mine' } })
  expect(answer).toMatchObject({ status: 401, statusText: 'Go away', location: null })
  expect(answer.header('X-PROXY')).toBe('none')
  expect(answer.body).toMatch(/^mine is wrong\.+$/)
  expect(answer.body).toHaveLength(4096)
})

test('a request to a silent server can be aborted', async () => {
  const url = await listen(() => {})
  const answer = backendHttpGet(url, { signal: AbortSignal.timeout(100) })
  await expect(answer).rejects.toThrow('Request aborted')
})
