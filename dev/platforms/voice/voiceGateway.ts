/*
 * Offers sign-in, transcription and speech behind a table of handlers, keyed by method and path. A
 * handler returns a web Response, which is copied onto Node's response at the end. Sign-in adds a
 * token to a set in memory, other routes look it up there, and one route empties the set to
 * imitate expired sessions. Both speech routes share one function and differ in what they demand
 * of the caller.
 */
import { randomUUID } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import { buffer, json } from 'node:stream/consumers'
import type { Platform } from '../platform'
import { hum } from './hum'

const account = { username: 'partner', password: 'partner' }
const voices = [
  { voice_id: 'low', name: 'Low hum', pitch: 140 },
  { voice_id: 'high', name: 'High hum', pitch: 320 },
]

type Answer = (request: IncomingMessage, query: URLSearchParams) => Promise<Response> | Response

const refuse = (status: number, message: string) => Response.json({ message }, { status })

/** Transcribes every recording as the text in the request's URL, and hums instead of speaking. */
export function createVoiceGateway(): Platform {
  const tokens = new Set<string>()
  const isKnown = ({ headers }: IncomingMessage) =>
    tokens.has(headers.authorization?.replace('Bearer ', '') ?? '')

  async function speak(request: IncomingMessage): Promise<Response> {
    // The cast only satisfies the compiler, so that one type fits both the texts and the numeric
    // speed. Nothing is checked at run time.
    const { text, speed = 1, voice_id } = (await json(request)) as Record<string, string & number>
    if (!text) return refuse(400, 'There is no text')
    // The body is HTML and not JSON, so a client meets an error that it cannot parse like the
    // others.
    if (text === 'fail') return new Response('<html>Bad gateway</html>', { status: 502 })
    // An unknown voice is no error: it hums at 200 Hz, between the two listed voices.
    const { pitch = 200 } = voices.find((voice) => voice.voice_id === voice_id) ?? {}
    return new Response(hum(text, speed, pitch), { headers: { 'Content-Type': 'audio/wav' } })
  }

  const answers: Record<string, Answer> = {
    'POST /api/auth/login': async (request) => {
      const { username, password } = (await json(request)) as typeof account
      if (username !== account.username || password !== account.password) {
        return refuse(401, `Wrong user name or password: ${username}, ${password}`)
      }
      const token = randomUUID()
      // Earlier tokens stay in the set, so several sign-ins can be valid side by side.
      tokens.add(token)
      return Response.json({ data: { token } })
    },
    'POST /extract_text': async (request, query) => {
      // A request without the header goes through, but one that brings a token must bring a known
      // one. After an expiry, the old token therefore gives 401.
      if (request.headers.authorization && !isKnown(request)) {
        return refuse(401, `Unknown: ${request.headers.authorization}`)
      }
      // The content type carries the boundary between the parts of the form, without which
      // formData cannot split the body.
      const headers = { 'Content-Type': request.headers['content-type'] ?? '' }
      const form = await new Response(await buffer(request), { headers }).formData()
      const file = form.get('file')
      if (!(file instanceof Blob)) return refuse(400, 'There is no recording')
      // Without a text in the URL, the answer describes what has arrived, such as "2048 bytes of
      // audio/wav".
      const words = query.get('text') ?? `${file.size} bytes of ${file.type}`
      return Response.json({ data: { results: `<|en|><|NEUTRAL|>${words}` } })
    },
    'POST /v1/tts': (request) =>
      request.headers['x-kestro-client-id'] ? speak(request) : refuse(400, 'Who is asking?'),
    'POST /api/ai/tts': (request) => (isKnown(request) ? speak(request) : refuse(401, 'Sign in')),
    'GET /v1/voices': () => Response.json({ voices }),
    'GET /expire': () => {
      tokens.clear()
      return new Response('Everybody has to sign in anew')
    },
  }

  return {
    name: 'voice gateway',
    port: 4804,
    async answer(request, response) {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
      // The path is looked up without its query, so /extract_text?text=hello still finds its
      // handler.
      const answer = answers[`${request.method} ${pathname}`]
      const result = answer
        ? await answer(request, searchParams)
        : new Response(null, { status: 404 })
      response.writeHead(result.status, Object.fromEntries(result.headers))
      response.end(Buffer.from(await result.arrayBuffer()))
    },
  }
}
