export type LiveVoicePhase = 'idle' | 'connecting' | 'live' | 'stopping' | 'error'

export const isLiveVoiceActive = (phase: LiveVoicePhase) => phase !== 'idle' && phase !== 'error'

export interface LiveVoiceAvailability {
  status: 'ready' | 'unavailable'
  message: string
  /** The backend is being asked again. Until it answers live voice can't begin. */
  isOutdated?: boolean
}

/** The spoken conversation of a window. There is at most one. */
export interface LiveVoice {
  /** The session that is being spoken with. */
  activeSessionId?: string
  /** The same, and also set after a failure. */
  liveVoiceSessionId?: string
  phase: LiveVoicePhase
  muted: boolean
  /** The commentary is what the agent says first. */
  start: (sessionId: string, commentary?: string) => void
  stop: () => void
  toggleMute: () => void
}

/** Live voice as the composer of one session shows it. */
export interface LiveVoiceControls
  extends Pick<LiveVoice, 'phase' | 'muted' | 'stop' | 'toggleMute'> {
  availability?: LiveVoiceAvailability
  activeInAnotherSession: boolean
  start: (commentary?: string) => void
}
