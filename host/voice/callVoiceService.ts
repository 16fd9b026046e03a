import { errorText } from '../errors'
import { callServer } from '../web/callServer'
import { voiceTexts } from './texts'

const VOICE_REQUEST_TIMEOUT_MS = 60_000

interface VoiceRequest {
  method?: 'POST'
  headers?: Record<string, string>
  body?: string | FormData
  /** Password or token in this request, to be removed from error messages. */
  secret?: string
}

export interface VoiceAnswer {
  status: number
  ok: boolean
  contentType: string | null
  body: Buffer
  /** The body as text. In error answers the request's secret is masked. */
  text: string
}

/** Sends a request to a voice service. Only a failed connection throws, naming the `label`. */
export async function fetchVoiceService(
  label: string,
  address: string,
  { secret, ...request }: VoiceRequest = {},
): Promise<VoiceAnswer> {
  const signal = AbortSignal.timeout(VOICE_REQUEST_TIMEOUT_MS)
  try {
    const { status, ok, header, body, text } = await callServer(address, { ...request, signal })
    const safeText = ok ? text : withoutSecret(text, secret)
    return { status, ok, contentType: header('Content-Type'), body, text: safeText }
  } catch (error) {
    const reason = describeNetworkError(errorText(error))
    const { unreachable, tunnelHint } = voiceTexts()
    const text = unreachable(label, address, withoutSecret(reason, secret))
    throw new Error(text + tunnelHint, { cause: error })
  }
}

/** Masks the secret, because a service may echo it, and errors may quote the request's headers. */
function withoutSecret(text: string, secret?: string): string {
  if (!secret) return text
  const inJson = JSON.stringify(secret).slice(1, -1)
  return text.replaceAll(secret, '***').replaceAll(inJson, '***')
}

const networkErrors = [
  [/ENOTFOUND|EAI_AGAIN|getaddrinfo|NAME_NOT_RESOLVED/i, 'unknownHost'],
  [/ECONNREFUSED|CONNECTION_REFUSED/i, 'refused'],
  [/ETIMEDOUT|timeout|aborted|TIMED_OUT/i, 'timeout'],
  [/ECONNRESET|EPIPE|socket|CONNECTION_(RESET|CLOSED)/i, 'reset'],
] as const

function describeNetworkError(message: string): string {
  const [, kind] = networkErrors.find(([pattern]) => pattern.test(message)) ?? []
  return kind ? voiceTexts()[kind] + message : message
}

/** Tries the servers in order until one can be reached. An error status counts as reached. */
export async function callFirstReachable(
  name: 'ASR' | 'TTS',
  servers: readonly string[],
  path: string,
  request: VoiceRequest,
): Promise<VoiceAnswer> {
  const { service, noneReachable, tunnelHint } = voiceTexts()
  let failure: unknown
  for (const server of servers) {
    try {
      return await fetchVoiceService(service(name), server + path, request)
    } catch (error) {
      failure = error
    }
  }
  throw new Error(noneReachable(name, servers) + tunnelHint, { cause: failure })
}
