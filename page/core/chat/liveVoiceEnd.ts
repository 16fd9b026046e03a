import type { QemSessionUpdate } from '../../../protocol/messages'

export interface LiveVoiceEnd {
  sessionId: string
  update: Extract<QemSessionUpdate, { sessionUpdate: 'live_voice_interaction_ended' }>
}

const listeners = new Set<(end: LiveVoiceEnd) => void>()

export function onLiveVoiceInteractionEnded(listener: (end: LiveVoiceEnd) => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

export function tellLiveVoiceInteractionEnded(end: LiveVoiceEnd): void {
  for (const listener of listeners) listener(end)
}
