/*
 * Connects the recorder to the backend's transcription and guards its start. The provider from the
 * configuration is checked asynchronously, and the result decides whether a start reaches the
 * recorder or ends in `onError`. The recorder's own state passes through to the caller.
 */
import { useEffect, useState } from 'react'
import { useConfig } from '../../../core/config/ConfigProvider'
import { getDictationProviders, transcribeDictation } from '../../../core/dictation'
import { backendRules } from './speechDetector'
import { useRecorder } from './useRecorder'

interface Options {
  onTranscription: (text: string) => void
  onError: (message: string) => void
}

/** Dictation that the backend transcribes with the provider chosen in the settings. */
export function useDictation({ onTranscription, onError }: Options) {
  const { config } = useConfig()
  const { voice_dictation_provider: provider } = config
  const dictationProvider = typeof provider === 'string' ? provider : ''
  const isEnabled = useIsConfigured(dictationProvider, config)
  const { start, stop, ...state } = useRecorder({
    rules: backendRules,
    recognise: (audio) => transcribeDictation(audio, 'audio/wav', dictationProvider),
    onText: onTranscription,
    onError,
  })
  return {
    isEnabled,
    dictationProvider,
    ...state,
    startRecording: () => (isEnabled ? start() : onError('Voice dictation is not enabled')),
    stopRecording: stop,
  }
}

/**
 * Whether the provider can be used. Checks again after each configuration change, which may have
 * added the provider's key.
 */
function useIsConfigured(provider: string, config: unknown): boolean {
  // False until the first reply, so a start before that is refused with an error.
  const [isConfigured, setConfigured] = useState(false)
  useEffect(() => {
    // Clears the result of an earlier provider without asking the backend.
    if (!provider) return setConfigured(false)
    // Each run of the effect has its own flag. After a switch from one provider to another, a late
    // reply for the first is dropped.
    let isCurrent = true
    getDictationProviders().then(
      (providers) => isCurrent && setConfigured(providers[provider]?.configured === true),
      (error) => {
        console.error('Failed to check dictation config:', error)
        if (isCurrent) setConfigured(false)
      },
    )
    return () => {
      isCurrent = false
    }
  }, [provider, config])
  return isConfigured
}
