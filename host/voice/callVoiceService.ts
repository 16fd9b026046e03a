import { errorText } from '../errors'
import { callServer } from '../web/callServer'

const VOICE_REQUEST_TIMEOUT_MS = 60_000
const tunnelHint = '使用官方语音服务时，请确认其网络隧道在线。'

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
    const text = `${label}无法连接 ${address}（${withoutSecret(reason, secret)}）。${tunnelHint}`
    throw new Error(text, { cause: error })
  }
}

/** Masks the secret, because a service may echo it, and errors may quote the request's headers. */
function withoutSecret(text: string, secret?: string): string {
  if (!secret) return text
  const inJson = JSON.stringify(secret).slice(1, -1)
  return text.replaceAll(secret, '***').replaceAll(inJson, '***')
}

const networkErrors = [
  [/ENOTFOUND|EAI_AGAIN|getaddrinfo|NAME_NOT_RESOLVED/i, '域名解析失败：'],
  [/ECONNREFUSED|CONNECTION_REFUSED/i, '连接被拒绝：'],
  [/ETIMEDOUT|timeout|aborted|TIMED_OUT/i, '连接超时：'],
  [/ECONNRESET|EPIPE|socket|CONNECTION_(RESET|CLOSED)/i, '连接被重置：'],
] as const

function describeNetworkError(message: string): string {
  const [, kind = ''] = networkErrors.find(([pattern]) => pattern.test(message)) ?? []
  return kind + message
}

/** Tries the servers in order until one can be reached. An error status counts as reached. */
export async function callFirstReachable(
  name: 'ASR' | 'TTS',
  servers: readonly string[],
  path: string,
  request: VoiceRequest,
): Promise<VoiceAnswer> {
  let failure: unknown
  for (const server of servers) {
    try {
      return await fetchVoiceService(`${name} 服务`, server + path, request)
    } catch (error) {
      failure = error
    }
  }
  const which = servers.length > 1 ? '主用与备用入口均不可达' : '服务不可达'
  const text = `${name} ${which}（${servers.join(' / ')}）。${tunnelHint}`
  throw new Error(text, { cause: failure })
}
