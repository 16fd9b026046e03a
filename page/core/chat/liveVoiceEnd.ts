/*
 * Carries the end of a live voice interaction, with its session's id, from the code that reports
 * it to listeners.
 */
import type { QemSessionUpdate } from '../../../protocol/fromBackend'
import { createListeners } from '../listeners'

export interface LiveVoiceEnd {
  sessionId: string
  update: Extract<QemSessionUpdate, { sessionUpdate: 'live_voice_interaction_ended' }>
}

export const { add: onLiveVoiceInteractionEnded, tell: tellLiveVoiceInteractionEnded } =
  createListeners<[end: LiveVoiceEnd]>()
