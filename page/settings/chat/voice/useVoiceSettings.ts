import { useRef } from 'react'
import { defaultSettings, type KestroVoice } from '../../../../bridge/settings'
import { changePartOfSetting } from '../../../core/settings/changePartOfSetting'
import { useSetting } from '../../../core/settings/useSetting'

const withDefaults = (stored: Partial<KestroVoice> = {}): KestroVoice => ({
  ...defaultSettings.kestroVoice,
  ...stored,
})

/** Empty addresses stand for the maker's own voice service. */
const defaultAddresses = {
  asrUrl: '',
  asrAuthUrl: '',
  asrAuthUsername: '',
  asrAuthPassword: '',
  ttsBaseUrl: '',
  ttsApiPath: defaultSettings.kestroVoice.ttsApiPath,
}

/** The voice settings, which the composer and the host use for dictation and speech. */
export function useVoiceSettings() {
  const voice = withDefaults(useSetting('kestroVoice'))
  const lastChange = useRef<Promise<unknown>>(Promise.resolve())

  function store(part: Partial<KestroVoice>): Promise<void> {
    const stored = changePartOfSetting('kestroVoice', (now) => ({ ...withDefaults(now), ...part }))
    lastChange.current = stored.catch(() => {})
    return stored
  }
  return {
    voice,
    store,
    resetAddresses: () => store(defaultAddresses),
    /** Resolves when the latest change is stored, so that the host uses it. */
    waitForChanges: () => lastChange.current,
  }
}

export type VoiceSettings = ReturnType<typeof useVoiceSettings>
