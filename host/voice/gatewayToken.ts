import type { KestroVoice } from '../../bridge/settings'
import { isRecord, parseRecord } from '../records'
import { fetchVoiceService, type VoiceAnswer } from './callVoiceService'
import { normalizeBaseUrl } from './endpoints'
import { voiceTexts } from './texts'

/** Cached sign-in to the gateway, until the application quits. */
let signIn: { server: string; username: string; token: string } | undefined

/** The token that the user entered, else the gateway's after signing in; empty without account. */
async function voiceGatewayToken(voice: KestroVoice): Promise<string> {
  const entered = voice.asrToken.trim()
  if (entered) return entered
  const server = normalizeBaseUrl(voice.asrAuthUrl)
  const username = voice.asrAuthUsername.trim()
  const password = voice.asrAuthPassword
  if (!server || !username || !password) return ''
  if (signIn?.server === server && signIn.username === username) return signIn.token

  const texts = voiceTexts()
  const { status, ok, text } = await fetchVoiceService(texts.gateway, `${server}/api/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ username, password }),
    secret: password,
  })
  const { data, message } = parseRecord(text)
  const token = ok && isRecord(data) && data.token
  if (!token || typeof token !== 'string') {
    throw new Error(message && typeof message === 'string' ? message : texts.signInFailed(status))
  }
  signIn = { server, username, token }
  return token
}

/** Request options for a token. */
export const accessWith = (token: string) => ({
  headers: token ? { Authorization: `Bearer ${token}` } : undefined,
  secret: token,
})

/** Sends a request with the user's token. Signs in again when the gateway's token has expired. */
export async function sendWithToken(
  voice: KestroVoice,
  send: (access: ReturnType<typeof accessWith>) => Promise<VoiceAnswer>,
): Promise<VoiceAnswer> {
  const token = await voiceGatewayToken(voice)
  const answer = await send(accessWith(token))
  if (answer.status !== 401 || !token || token === voice.asrToken.trim()) return answer
  if (signIn?.token === token) signIn = undefined
  return send(accessWith(await voiceGatewayToken(voice)))
}
