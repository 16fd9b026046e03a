import { type ClientRequest as HttpRequest, type IncomingMessage, request } from 'node:http'
import type { Socket } from 'node:net'
import { Readable } from 'node:stream'
import type { AuthInfo, ClientRequestConstructorOptions } from 'electron'
import { DesktopEmitter } from './emitter'
import { toNetError } from './netError'
import { ProxyLoginError, proxyFor } from './proxy'

export type Connect = (url: URL, proxyHeaders: Record<string, string>) => Promise<Socket>

const redirectStatuses = [301, 302, 303, 307, 308]
const maxRedirects = 20

/** A response that is being received. Without an error listener, an error ends the host process. */
class Answer extends Readable {
  readonly statusCode: number
  readonly statusMessage: string
  readonly headers: IncomingMessage['headers']

  constructor(private readonly message: IncomingMessage) {
    super()
    const { statusCode = 0, statusMessage = '', headers } = message
    this.statusCode = statusCode
    this.statusMessage = statusMessage
    this.headers = headers
    message.on('error', (error) => this.destroy(toNetError(error)))
    message.on('end', () => this.push(null))
    message.on('data', (chunk) => {
      if (!this.push(chunk)) message.pause()
    })
  }

  override _read(): void {
    this.message.resume()
  }
}

/**
 * An HTTP request from the host process. The body is sent as a whole when it ends, and `close` is
 * emitted then, long before the response arrives.
 */
export class ClientRequest extends DesktopEmitter<
  'response' | 'redirect' | 'login' | 'abort' | 'close'
> {
  private readonly redirect: 'follow' | 'error' | 'manual'
  private readonly headers: Record<string, string | string[]>
  private method: string
  private url: URL
  private body = Buffer.alloc(0)
  private proxyHeaders: Record<string, string> = {}
  private redirects = 0
  private mayFollow = false
  private ended = false
  private isClosed = false
  private call: HttpRequest | undefined
  private answer: Answer | undefined

  constructor(
    options: ClientRequestConstructorOptions,
    private readonly connect: Connect,
  ) {
    super(['response', 'redirect', 'login', 'abort', 'close'])
    const { method = 'GET', url, headers = {}, redirect = 'follow', ...others } = options
    const { credentials, ...unknown } = others
    if (!url || credentials === 'include' || Object.keys(unknown).length > 0) {
      throw new Error('dev/desktop: requests have a url, method, headers, redirect; no cookies.')
    }
    this.method = method
    this.url = new URL(url)
    this.headers = headers
    this.redirect = redirect
  }

  write(chunk: string | Uint8Array): void {
    this.body = Buffer.concat([this.body, Buffer.from(chunk)])
  }

  end(): void {
    this.send()
    this.close()
  }

  followRedirect(): void {
    this.mayFollow = true
  }

  abort(): void {
    if (!this.ended) process.nextTick(() => this.emit('abort'))
    this.finish()
  }

  private send(): void {
    this.start().catch((error: unknown) => {
      if (error instanceof ProxyLoginError) this.askForLogin(() => this.fail(error))
      else this.fail(toNetError(error))
    })
  }

  /** Sends the request again with the name and password that a listener has for the proxy. */
  private askForLogin(goOnWithout: () => void): void {
    const proxy = proxyFor(this.url)
    const server: AuthInfo = {
      isProxy: true,
      scheme: 'basic',
      host: proxy?.hostname ?? '',
      port: Number(proxy?.port),
      realm: '',
    }
    const isHeard = this.emit('login', server, (username?: string, password = '') => {
      if (username === undefined) return goOnWithout()
      const login = Buffer.from(`${username}:${password}`).toString('base64')
      this.proxyHeaders = { 'proxy-authorization': `Basic ${login}` }
      this.send()
    })
    if (!isHeard) goOnWithout()
  }

  private async start(): Promise<void> {
    const { url, method, body } = this
    const socket = await this.connect(url, this.proxyHeaders)
    if (this.ended) {
      socket.destroy()
      return
    }
    const length = body.length > 0 && { 'content-length': body.length }
    // A proxy gets the whole address, except through a tunnel.
    const isForProxy = url.protocol === 'http:' && proxyFor(url) !== undefined
    this.call = request({
      method,
      path: isForProxy ? url.href : url.pathname + url.search,
      headers: { host: url.host, ...this.headers, ...length, ...(isForProxy && this.proxyHeaders) },
      createConnection: () => socket,
    })
    this.call.on('error', (error) => this.fail(toNetError(error)))
    this.call.on('response', (response) => {
      const { location } = response.headers
      if (location && redirectStatuses.includes(response.statusCode ?? 0)) {
        response.resume()
        this.goOn(response, new URL(location, url))
      } else if (isForProxy && response.statusCode === 407) {
        this.askForLogin(() => this.receive(response))
      } else this.receive(response)
    })
    this.call.end(body)
  }

  private receive(response: IncomingMessage): void {
    this.answer = new Answer(response)
    this.emit('response', this.answer)
  }

  private goOn({ statusCode = 0, headers }: IncomingMessage, target: URL): void {
    const becomesGet = statusCode === 303 || (statusCode < 303 && this.method === 'POST')
    if (becomesGet) {
      this.method = 'GET'
      this.body = Buffer.alloc(0)
    }
    this.url = target
    this.redirects += 1
    this.mayFollow = this.redirect === 'follow'
    if (this.redirect !== 'error') {
      const lists = Object.entries(headers).map(([name, value = '']) => [name, [value].flat()])
      this.emit('redirect', statusCode, this.method, target.href, Object.fromEntries(lists))
    }
    if (this.redirects > maxRedirects) this.fail(new Error('net::ERR_TOO_MANY_REDIRECTS'))
    else if (this.mayFollow) this.send()
    else this.fail(new Error('Redirect was cancelled'))
  }

  private fail(error: Error): void {
    if (!this.ended) this.emit('error', error)
    this.finish()
  }

  private finish(): void {
    if (this.ended) return
    this.ended = true
    this.answer?.destroy()
    this.call?.destroy()
    this.close()
  }

  private close(): void {
    if (this.isClosed) return
    this.isClosed = true
    process.nextTick(() => this.emit('close'))
  }
}
