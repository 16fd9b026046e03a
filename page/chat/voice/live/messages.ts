/*
 * Holds the translatable texts of live voice as descriptors, which become strings only when a
 * caller formats them. The availability texts are chosen by `describeLiveVoiceAvailability`.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Some texts name the action that is possible in a state, not the state itself: `live` reads "Stop
 * Live voice".
 */
export const liveVoiceMessages = defineMessages({
  availabilityDisabled: {
    id: 'liveVoice.availabilityDisabled',
    defaultMessage: 'Live voice is disabled',
  },
  availabilityNotConfigured: {
    id: 'liveVoice.availabilityNotConfigured',
    defaultMessage: 'Live voice provider is not configured',
  },
  availabilityRequiresAutonomous: {
    id: 'liveVoice.availabilityRequiresAutonomous',
    defaultMessage: 'Live voice requires Autonomous mode',
  },
  availabilityStart: { id: 'liveVoice.availabilityStart', defaultMessage: 'Start Live voice' },
  connecting: { id: 'liveVoice.connecting', defaultMessage: 'Connecting Live voice' },
  emptyComposerRequired: {
    id: 'liveVoice.emptyComposerRequired',
    defaultMessage: 'Clear the message and attachments to use Live voice',
  },
  error: { id: 'liveVoice.error', defaultMessage: 'Live voice failed. Try again' },
  live: { id: 'liveVoice.live', defaultMessage: 'Stop Live voice' },
  mute: { id: 'liveVoice.mute', defaultMessage: 'Mute microphone' },
  stopping: { id: 'liveVoice.stopping', defaultMessage: 'Stopping Live voice' },
  unmute: { id: 'liveVoice.unmute', defaultMessage: 'Unmute microphone' },
})

/**
 * Formatting needs a `reason` value. With "Live voice is disabled", the text begins "Not usable
 * yet: Live voice is disabled."
 */
export const unavailableHint = defineMessage<{ reason: MessageValue }>({
  id: 'liveVoiceSettings.unavailableHint',
  defaultMessage:
    'Not usable yet: {reason}. Use the Kestro voice settings above for dictation and reply playback.',
})
