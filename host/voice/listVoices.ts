import type { KestroVoice } from '../../bridge/settings'
import { isRecord, parseRecord } from '../records'
import { fetchVoiceService } from './callVoiceService'
import { requireServers, resolveVoiceEndpoints } from './endpoints'
import { clientHeader } from './synthesize'
import { voiceTexts } from './texts'

/** Lists the voices for speech synthesis. */
export async function listVoiceGatewayVoices(
  voice: KestroVoice,
  isSignedIn: boolean,
): Promise<{ voiceId: string; name: string }[]> {
  const texts = voiceTexts()
  const [server] = requireServers(resolveVoiceEndpoints(voice, isSignedIn).synthesis)
  const { ok, status, text } = await fetchVoiceService(texts.voiceList, `${server}/v1/voices`, {
    headers: clientHeader(voice),
  })
  const { voices, message } = parseRecord(text)
  if (!ok) {
    throw new Error(message && typeof message === 'string' ? message : texts.voicesFailed(status))
  }
  return (Array.isArray(voices) ? voices : []).filter(isRecord).flatMap((entry) => {
    const id = entry.voice_id || entry.voiceId || entry.id
    return id ? { voiceId: String(id), name: String(entry.name || texts.unnamedVoice) } : []
  })
}
