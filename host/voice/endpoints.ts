import * as buildSettings from '../../bridge/buildSettings'
import { defaultSettings, type KestroVoice } from '../../bridge/settings'
import { withoutTrailingSlashes } from '../webAddress'
import { voiceTexts } from './texts'

/** Server addresses, preferred ones first. */
interface VoiceEndpoints {
  recognition: readonly string[]
  synthesis: readonly string[]
}

export const normalizeBaseUrl = (url: string) => withoutTrailingSlashes(url.trim())

export function ttsPath({ ttsApiPath }: KestroVoice): string {
  const path = ttsApiPath.trim() || defaultSettings.kestroVoice.ttsApiPath
  return path.startsWith('/') ? path : `/${path}`
}

/** Whether this is the user's own voice gateway, whose API differs from the maker's service. */
export const isGatewayTtsPath = (path: string) => path.startsWith('/api/')

/** Chooses the servers: those that the user entered, else the maker's, if signed in. */
export function resolveVoiceEndpoints(voice: KestroVoice, isSignedIn: boolean): VoiceEndpoints {
  const choose = (custom: string, builtIn: readonly string[], isOffered: boolean) =>
    custom ? [custom] : isOffered ? builtIn : []
  const isGateway = isGatewayTtsPath(ttsPath(voice))
  return {
    recognition: choose(voice.asrUrl.trim(), buildSettings.voiceService.recognition, isSignedIn),
    synthesis: choose(
      normalizeBaseUrl(voice.ttsBaseUrl),
      buildSettings.voiceService.synthesis,
      isSignedIn && !isGateway,
    ),
  }
}

export function requireServers(servers: readonly string[]): [string, ...string[]] {
  const [first, ...others] = servers
  if (!first) throw new Error(voiceTexts().notEnabled)
  return [first, ...others]
}
