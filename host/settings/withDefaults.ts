import * as buildSettings from '../../bridge/buildSettings'
import { type AppSettings, defaultSettings, type KestroVoice } from '../../bridge/settings'
import { isRecord } from '../records'
import type { StoredRecord } from './recordFile'

/** Completes stored settings with defaults. Unknown members are kept. */
export function withDefaults(stored: StoredRecord): AppSettings {
  const defaults = structuredClone(defaultSettings)
  return {
    ...defaults,
    ...stored,
    externalQemd: overlay(defaults.externalQemd, stored.externalQemd),
    keyboardShortcuts: overlay(defaults.keyboardShortcuts, stored.keyboardShortcuts),
    kestroVoice: withoutBuiltInAddresses(overlay(defaults.kestroVoice, stored.kestroVoice)),
  }
}

const overlay = <Section extends object>(defaults: Section, stored: unknown): Section =>
  isRecord(stored) ? { ...defaults, ...stored } : defaults

/** A stored built-in address means "use the built-in service", even after that has moved. */
function withoutBuiltInAddresses(voice: KestroVoice): KestroVoice {
  const { recognition, synthesis } = buildSettings.voiceService
  return {
    ...voice,
    ...(recognition.some((url) => url === voice.asrUrl) && { asrUrl: '', asrAuthUrl: '' }),
    ...(synthesis.some((url) => url === voice.ttsBaseUrl) && {
      ttsBaseUrl: '',
      ttsApiPath: defaultSettings.kestroVoice.ttsApiPath,
    }),
  }
}
