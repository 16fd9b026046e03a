import type { KestroVoice } from '../../bridge/settings'
import { callFirstReachable } from './callVoiceService'
import { isGatewayTtsPath, requireServers, resolveVoiceEndpoints, ttsPath } from './endpoints'
import { accessWith, sendWithToken } from './gatewayToken'
import { voiceTexts } from './texts'

/** Converts text to speech. */
export async function synthesizeVoiceText(
  voice: KestroVoice,
  text: string,
  isSignedIn: boolean,
): Promise<{ audioBase64: string; mimeType: string }> {
  const spoken = text.trim()
  if (!spoken) throw new Error(voiceTexts().noText)
  const path = ttsPath(voice)
  const isGateway = isGatewayTtsPath(path)
  const { synthesis } = resolveVoiceEndpoints(voice, isSignedIn)
  if (isGateway && synthesis.length === 0) throw new Error(voiceTexts().gatewayNeedsAddress)
  const servers = requireServers(synthesis)
  const send = ({ headers, secret }: ReturnType<typeof accessWith>) =>
    callFirstReachable('TTS', servers, path, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        ...(!isGateway && clientHeader(voice)),
        ...headers,
      },
      body: JSON.stringify({ text: spoken, ...(!isGateway && speechOptions(voice)) }),
      secret,
    })
  const answer = isGateway
    ? await sendWithToken(voice, send)
    : await send(accessWith(voice.asrToken.trim()))
  if (!answer.ok) throw new Error(describeRefusal(answer))
  return {
    audioBase64: answer.body.toString('base64'),
    mimeType: answer.contentType ?? 'audio/wav',
  }
}

export const clientHeader = ({ ttsClientId }: KestroVoice) => ({
  'X-KESTRO-CLIENT-ID': ttsClientId.trim(),
})

const speechOptions = ({ ttsVoiceId, ttsSpeed, ttsTrimLeadingMs }: KestroVoice) => ({
  voice_id: ttsVoiceId.trim() || undefined,
  speed: isPositive(ttsSpeed) ? ttsSpeed : undefined,
  trim_leading_ms: isPositive(ttsTrimLeadingMs) ? Math.round(ttsTrimLeadingMs) : undefined,
})

const isPositive = (value: number) => Number.isFinite(value) && value > 0

/** Replaces HTML error pages by a readable message. */
function describeRefusal({ status, text }: { status: number; text: string }): string {
  const reason = text.trim()
  const isErrorPage = /^(internal server error|<!doctype html|<html)/i.test(reason)
  return !reason || isErrorPage ? voiceTexts().speechFailed(status) : reason.slice(0, 200)
}
