import { useConfig } from '../../core/config/ConfigProvider'
import { useStableCallback } from '../../core/hooks/useStableCallback'

/** Returns a function that returns the id of the microphone chosen in the settings, if any. */
export function usePreferredMic(): () => string {
  const { voice_dictation_preferred_mic: id } = useConfig().config
  return useStableCallback(() => (typeof id === 'string' ? id : ''))
}
