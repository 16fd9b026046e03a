import { once } from 'node:events'
import { createServer, type RequestListener } from 'node:http'
import { createServer as createTlsServer } from 'node:https'
import type { AddressInfo, Server } from 'node:net'
import { PassThrough } from 'node:stream'
import { text } from 'node:stream/consumers'
import { setImmediate as nextTurn } from 'node:timers/promises'
import { session } from 'electron'
import { generate } from 'selfsigned'
import { expect, onTestFinished, test, vi } from 'vitest'
import { callServer, openAnswer, withIdleTimeout } from './callServer'

async function listen(server: Server & { closeAllConnections(): void }): Promise<number> {
  server.listen(0, '127.0.0.1')
  onTestFinished(() => {
    server.closeAllConnections()
    server.close()
  })
  await once(server, 'listening')
  return (server.address() as AddressInfo).port
}

const serve = async (answer: RequestListener) =>
  `http://127.0.0.1:${await listen(createServer(answer))}`

/** Timeouts then pass only with `vi.advanceTimersByTime`. */
function stopTime() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
}

/** Responds with the request's own content. */
const echo: RequestListener = async (request, response) => {
  const { method, url, headers } = request
  response.end(`${method} ${url} ${headers['x-secret']} ${await text(request)}`)
}

const secretCall = { method: 'POST', headers: { 'X-Secret': 'sesame' }, body: 'password' }

test.each([
  [307, 'POST /end sesame password'],
  [301, 'POST /end sesame password'],
  [303, 'GET /end sesame '],
])('a redirect with %i on the same server is followed', async (status, arrived) => {
  const address = await serve((request, response) => {
    if (request.url === '/end') void echo(request, response)
    else response.writeHead(status, { Location: '/end' }).end()
  })
  expect((await callServer(address, secretCall)).text).toBe(arrived)
})

test('a secret may go to the https: address of its server, and to no other server', async () => {
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'site' }])
  const secured = await listen(createTlsServer({ key, cert }, echo))
  session.defaultSession.setCertificateVerifyProc((_request, decide) => decide(0))
  onTestFinished(() => session.defaultSession.setCertificateVerifyProc(null))
  const referTo = (target: string) =>
    serve((_request, response) => response.writeHead(308, { Location: target }).end())

  const moved = await referTo(`https://127.0.0.1:${secured}/end`)
  expect((await callServer(moved, secretCall)).text).toBe('POST /end sesame password')

  const stranger = vi.fn(echo)
  const elsewhere = await serve(stranger)
  for (const target of [elsewhere, `https://localhost:${secured}`, 'file:///etc/passwd']) {
    await expect(callServer(await referTo(target), secretCall)).rejects.toThrow(
      'refers to another server',
    )
  }
  expect(stranger).not.toHaveBeenCalled()
})

test('a request without an answer times out, a slow answer does not', async () => {
  stopTime()
  const responseTimeoutMs = 100
  let end = () => {}
  const address = await serve((request, response) => {
    if (request.url === '/silent') return void vi.advanceTimersByTime(100)
    response.write('slow ')
    end = () => response.end('answer')
  })
  await expect(callServer(`${address}/silent`, { responseTimeoutMs })).rejects.toThrow(
    'No answer within',
  )
  const { body } = await openAnswer(address, { responseTimeoutMs })
  vi.advanceTimersByTime(100)
  end()
  expect(await text(body)).toBe('slow answer')
})

test('timeouts and size limits also apply while an answer arrives', async () => {
  const address = await serve((_request, response) => void response.write('x'.repeat(1000)))
  const late = callServer(address, { signal: AbortSignal.timeout(100) })
  await expect(late).rejects.toThrow('timeout')
  await expect(callServer(address, { maxBytes: 999 })).rejects.toThrow('larger than 999 bytes')
})

test('an answer that breaks off unread does not crash the application', async () => {
  const address = await serve((_request, response) => {
    response.writeHead(503, { 'Content-Length': 100 }).write('Out of')
    setTimeout(() => response.destroy(), 20)
  })
  const { status, body } = await openAnswer(address)
  await new Promise((resolve) => body.on('close', resolve))
  await nextTurn()
  expect(status).toBe(503)
})

test('an answer may take minutes as long as data arrives', async () => {
  stopTime()
  const body = new PassThrough()
  const whole = text(withIdleTimeout(body))
  for (const piece of ['a', 'b', 'c']) {
    body.write(piece)
    await nextTurn()
    vi.advanceTimersByTime(40_000)
  }
  body.end('d')
  expect(await whole).toBe('abcd')
})
