import { EventEmitter } from 'node:events'
import { Readable } from 'node:stream'
import { net } from 'electron'
import { vi } from 'vitest'

interface SentRequest {
  method: string
  headers: Record<string, string>
  body?: Buffer<ArrayBuffer>
}

type Server = (address: string, request: SentRequest) => Response | Promise<Response>

/** Answers all requests of the host in a test, and records them. */
export function answerRequests(server: Server) {
  const sent = vi.fn(server)
  vi.spyOn(net, 'request').mockImplementation((options) => {
    const { url = '', method = 'GET', headers } = typeof options === 'string' ? {} : options
    const request = new EventEmitter()
    let body: SentRequest['body']
    const end = async () => {
      try {
        const answer = await sent(url, { method, headers: headers as SentRequest['headers'], body })
        const { status: statusCode, statusText: statusMessage } = answer
        const stream = Readable.from([Buffer.from(await answer.arrayBuffer())])
        const details = { statusCode, statusMessage, headers: Object.fromEntries(answer.headers) }
        request.emit('response', Object.assign(stream, details))
      } catch (error) {
        request.emit('error', error)
      }
    }
    const write = (chunk: Buffer<ArrayBuffer>) => {
      body = chunk
    }
    return Object.assign(request, { write, end, abort: () => {} }) as never
  })
  return sent
}
