export type LiveVoicePhase = 'idle' | 'connecting' | 'live' | 'stopping' | 'error'

export const isLiveVoiceActive = (phase: LiveVoicePhase) => phase !== 'idle' && phase !== 'error'

export interface LiveVoiceAvailability {
  status: 'ready' | 'unavailable'
  message: string
  /** True while the backend is asked again. Until it answers, live voice can't start. */
  isOutdated?: boolean
  /** True when the backend couldn't answer. It is asked again after the next change. */
  hasFailed?: boolean
}

/** The live voice conversation of a window, which has at most one. */
export interface LiveVoice {
  /** Session in which live voice is running. */
  activeSessionId?: string
  /** Like `activeSessionId`, but also set after a failure. */
  liveVoiceSessionId?: string
  phase: LiveVoicePhase
  muted: boolean
  /** `commentary` is the first thing that the agent says. */
  start: (sessionId: string, commentary?: string) => void
  stop: () => void
  toggleMute: () => void
}

/** Live voice as seen by the composer of one session. */
export interface LiveVoiceControls
  extends Pick<LiveVoice, 'phase' | 'muted' | 'stop' | 'toggleMute'> {
  availability?: LiveVoiceAvailability
  activeInAnotherSession: boolean
  start: (commentary?: string) => void
}
