import type { LiveVoiceAvailability } from './liveVoiceTypes'

/** Live voice can't start while a draft or attachments wait to be sent. */
export const canStartLiveVoice = (
  availability: LiveVoiceAvailability | undefined,
  isComposerEmpty: boolean,
): boolean => availability?.status === 'ready' && !availability.isOutdated && isComposerEmpty
