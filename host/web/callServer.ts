import type { Readable } from 'node:stream'
import { type CheckAddress, followRedirects, stayOnServer } from './redirects'
import { longestSilenceMs, sendRequest, type WebAnswer, type WebRequest } from './sendRequest'

interface ServerCall extends Omit<WebRequest, 'body'> {
  body?: string | FormData
  /** Without one, the request stays on the server that it is sent to. */
  checkAddress?: CheckAddress
}

interface ServerAnswer extends Pick<WebAnswer, 'status' | 'statusText' | 'header'> {
  ok: boolean
  body: Buffer
  text: string
}

/**
 * The way to a server for everything with a password or a token in it. Throws only when no whole
 * answer arrives, whatever its status.
 */
export async function callServer(
  address: string,
  { mostBytes, ...call }: ServerCall & { mostBytes?: number } = {},
): Promise<ServerAnswer> {
  const answer = await openAnswer(address, call)
  const body = await readWhole(answer.body, mostBytes)
  return {
    ...answer,
    body,
    get text() {
      return body.toString()
    },
  }
}

/** For answers that are read as they come. Whoever doesn't read one destroys its body. */
export async function openAnswer(
  address: string,
  { body, checkAddress = stayOnServer, ...call }: ServerCall = {},
): Promise<WebAnswer & { ok: boolean }> {
  let request: WebRequest = { ...call, ...(await encode(body, call.headers)) }
  const send = async (url: string) => {
    const answer = await sendRequest(url, request)
    // "See other": what was sent has arrived, and its result is to be read elsewhere.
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

/** The whole of an answer's body, which has to be smaller than the memory that is given to it. */
async function readWhole(body: Readable, mostBytes = 64 * 2 ** 20): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of untilSilent(body)) {
    size += chunk.length
    if (size > mostBytes) throw new Error(`The answer is larger than ${mostBytes} bytes`)
    chunks.push(chunk)
  }
  return Buffer.concat(chunks)
}

/** What arrives of a body. Fails when the rest keeps everybody waiting. */
export async function* untilSilent(body: Readable): AsyncGenerator<Buffer> {
  const giveUp = () => body.destroy(new Error('The server has stopped sending'))
  const silence = setTimeout(giveUp, longestSilenceMs)
  try {
    for await (const chunk of body) {
      yield chunk
      silence.refresh()
    }
  } finally {
    clearTimeout(silence)
  }
}
