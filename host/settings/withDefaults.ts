import * as buildSettings from '../../bridge/buildSettings'
import { type AppSettings, defaultSettings, type KestroVoice } from '../../bridge/settings'
import { isRecord } from '../records'
import type { StoredRecord } from './recordFile'

/**
 * Completes stored settings with defaults, which also replace values of another type: those of a
 * damaged file or another version would crash the pages. Unknown members are kept.
 */
export function withDefaults(stored: StoredRecord): AppSettings {
  const defaults = structuredClone(defaultSettings)
  return {
    ...overlay(defaults, stored),
    externalQemd: overlay(defaults.externalQemd, stored.externalQemd),
    keyboardShortcuts: overlay(defaults.keyboardShortcuts, stored.keyboardShortcuts, isShortcut),
    kestroVoice: withoutBuiltInAddresses(overlay(defaults.kestroVoice, stored.kestroVoice)),
  }
}

function overlay<Section extends object>(
  defaults: Section,
  stored: unknown,
  isUsable: (value: unknown, usual: unknown) => boolean = isSameType,
): Section {
  if (!isRecord(stored)) return defaults
  const usual = new Map<string, unknown>(Object.entries(defaults))
  const usable = Object.entries(stored).filter(
    ([name, value]) => !usual.has(name) || isUsable(value, usual.get(name)),
  )
  return { ...defaults, ...Object.fromEntries(usable) }
}

const isSameType = (one: unknown, other: unknown): boolean =>
  typeof one === typeof other && Array.isArray(one) === Array.isArray(other)

const isShortcut = (value: unknown): boolean => value === null || typeof value === 'string'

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
