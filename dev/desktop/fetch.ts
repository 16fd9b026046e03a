import { Readable } from 'node:stream'
import { ClientRequest, type Connect } from './clientRequest'

const withoutBody = [101, 204, 205, 304]

/** `fetch` over the connections of a browsing session, with its proxy and certificate checks. */
export async function fetchThrough(
  connect: Connect,
  input: string | Request,
  init?: RequestInit,
): Promise<Response> {
  const request = new Request(input, init)
  const body = Buffer.from(await request.arrayBuffer())
  const { url, method, redirect, signal } = request
  signal.throwIfAborted()
  return new Promise((resolve, reject) => {
    const call = new ClientRequest(
      { url, method, redirect, headers: Object.fromEntries(request.headers) },
      connect,
    )
    const abort = () => {
      reject(signal.reason)
      call.abort()
    }
    signal.addEventListener('abort', abort)
    const forget = () => signal.removeEventListener('abort', abort)
    call.on('error', (error) => {
      forget()
      reject(error)
    })
    call.on('response', (response) => {
      response.on('close', forget)
      const headers = new Headers()
      for (const [name, value = ''] of Object.entries(response.headers)) {
        headers.set(name, String(value))
      }
      const { statusCode: status = 0, statusMessage: statusText } = response
      const isEmpty = withoutBody.includes(status) || method === 'HEAD'
      if (isEmpty) response.resume()
      // Node's types for the two kinds of `ReadableStream` differ, but the class is the same.
      const stream = isEmpty ? null : (Readable.toWeb(response) as unknown as ReadableStream)
      resolve(new Response(stream, { status, statusText, headers }))
    })
    call.write(body)
    call.end()
  })
}
