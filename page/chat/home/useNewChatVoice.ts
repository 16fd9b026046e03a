import { useIsReconnecting } from '../../core/hooks/useIsReconnecting'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import type { LiveVoice, LiveVoiceControls } from '../voice/live/liveVoiceTypes'
import { useLiveVoiceAvailability } from '../voice/live/useLiveVoiceAvailability'
import type { useNewChat } from './useNewChat'

/** Live voice controls of the home screen. Starting live voice creates a chat. */
export function useNewChatVoice(
  liveVoice: LiveVoice | undefined,
  newChat: ReturnType<typeof useNewChat>,
): LiveVoiceControls | undefined {
  const setView = useNavigation()
  const isReconnecting = useIsReconnecting()
  const isWanted = liveVoice !== undefined && !isReconnecting
  const availability = useLiveVoiceAvailability({ isWanted })

  if (!liveVoice) return undefined
  const { activeSessionId, stop, toggleMute } = liveVoice
  return {
    availability: availability && {
      ...availability,
      isOutdated: availability.isOutdated || newChat.isCreating,
    },
    phase: 'idle',
    muted: false,
    activeInAnotherSession: activeSessionId !== undefined,
    start() {
      if (activeSessionId) setView('pair', { resumeSessionId: activeSessionId })
      else void newChat.open({ startLiveVoice: true })
    },
    stop,
    toggleMute,
  }
}
