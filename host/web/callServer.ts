import type { Readable } from 'node:stream'
import { type CheckAddress, followRedirects, stayOnServer } from './redirects'
import { idleTimeoutMs, sendRequest, type WebAnswer, type WebRequest } from './sendRequest'

interface ServerCall extends Omit<WebRequest, 'body'> {
  body?: string | FormData
  /** Checks each address before its request. Without it, only redirects within a server work. */
  checkAddress?: CheckAddress
}

interface ServerAnswer extends Pick<WebAnswer, 'status' | 'statusText' | 'header'> {
  ok: boolean
  body: Buffer
  text: string
}

/**
 * Sends a request and reads the whole answer. An error status doesn't throw, only a missing or
 * incomplete answer. Passwords and tokens are safe here: they never go to another server.
 */
export async function callServer(
  address: string,
  { maxBytes, ...call }: ServerCall & { maxBytes?: number } = {},
): Promise<ServerAnswer> {
  const answer = await openAnswer(address, call)
  const body = await readWhole(answer.body, maxBytes)
  return {
    ...answer,
    body,
    get text() {
      return body.toString()
    },
  }
}

/** Like `callServer`, but leaves the body to the caller, who must read or destroy it. */
export async function openAnswer(
  address: string,
  { body, checkAddress = stayOnServer, ...call }: ServerCall = {},
): Promise<WebAnswer & { ok: boolean }> {
  let request: WebRequest = { ...call, ...(await encode(body, call.headers)) }
  const send = async (url: string) => {
    const answer = await sendRequest(url, request)
    // Status 303 means that the request was processed, and its result is fetched with a GET.
    if (answer.status === 303) request = { ...call, method: undefined }
    return answer
  }
  const { hop } = await followRedirects(address, checkAddress, send)
  return { ...hop, ok: hop.status >= 200 && hop.status < 300 }
}

async function encode(
  body: string | FormData | undefined,
  headers: WebRequest['headers'],
): Promise<Pick<WebRequest, 'body' | 'headers'>> {
  if (!(body instanceof FormData)) return { headers, body: body ? Buffer.from(body) : undefined }
  const form = new Response(body)
  const type = form.headers.get('Content-Type') ?? ''
  const bytes = Buffer.from(await form.arrayBuffer())
  return { headers: { ...headers, 'Content-Type': type }, body: bytes }
}

/** Reads the body, up to a limit that protects the memory. */
async function readWhole(body: Readable, maxBytes = 64 * 2 ** 20): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of withIdleTimeout(body)) {
    size += chunk.length
    if (size > maxBytes) throw new Error(`The answer is larger than ${maxBytes} bytes`)
    chunks.push(chunk)
  }
  return Buffer.concat(chunks)
}

/** Yields the body's chunks. Throws when the server stops sending. */
export async function* withIdleTimeout(body: Readable): AsyncGenerator<Buffer> {
  const giveUp = () => body.destroy(new Error('The server has stopped sending'))
  const timeout = setTimeout(giveUp, idleTimeoutMs)
  try {
    for await (const chunk of body) {
      yield chunk
      timeout.refresh()
    }
  } finally {
    clearTimeout(timeout)
  }
}
