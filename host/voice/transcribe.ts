import type { VoiceSegment } from '../../bridge/records/voice'
import type { KestroVoice } from '../../bridge/settings'
import { isRecord, parseRecord } from '../records'
import { callFirstReachable } from './callVoiceService'
import { requireServers, resolveVoiceEndpoints } from './endpoints'
import { sendWithToken } from './gatewayToken'
import { voiceTexts } from './texts'

/** Converts speech to text. */
export async function transcribeVoiceSegment(
  voice: KestroVoice,
  { audioBase64, mimeType, fileName }: VoiceSegment,
  isSignedIn: boolean,
): Promise<string> {
  const servers = requireServers(resolveVoiceEndpoints(voice, isSignedIn).recognition)
  const audio = Buffer.from(audioBase64, 'base64')
  if (audio.length === 0) throw new Error(voiceTexts().noRecording)
  const body = new FormData()
  const file = new Blob([audio], { type: mimeType || 'audio/wav' })
  body.set('file', file, fileName || `segment-${Date.now()}.wav`)

  const { ok, status, text } = await sendWithToken(voice, (access) =>
    callFirstReachable('ASR', servers, '', { method: 'POST', body, ...access }),
  )
  if (!ok) throw new Error(`ASR HTTP ${status}: ${text.slice(0, 200)}`)
  return extractTranscript(text)
}

/** Finds the text in the answer, whose format depends on the service. */
export function extractTranscript(body: string): string {
  const answer = parseRecord(body)
  const data = isRecord(answer.data) ? answer.data : {}
  const places = [answer.results, data.results, answer.text, data.text, answer.transcript]
  const text = places.find((text) => typeof text === 'string')
  // Some services answer with plain text. JSON without a text means that nothing was recognised.
  return cleanTranscript(text ?? (body.trimStart().startsWith('{') ? '' : body))
}

/** Removes the markers for language, mood and noises, such as "<|en|>". */
const cleanTranscript = (text: string) =>
  text
    .replace(/<\|[^|>]*\|>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
