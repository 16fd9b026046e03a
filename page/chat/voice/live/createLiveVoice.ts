import { isAcpReconnecting, subscribeAcpReconnecting } from '../../../core/acp/connection'
import { type LiveVoiceEnd, onLiveVoiceInteractionEnded } from '../../../core/chat/liveVoiceEnd'
import { getErrorMessage } from '../../../core/errors'
import { createStore } from '../../../core/store'
import { startLiveVoiceInteraction, stopLiveVoiceInteraction } from './liveVoiceCalls'
import { LiveVoiceMedia } from './liveVoiceMedia'
import type { LiveVoice } from './liveVoiceTypes'

type LiveVoiceOutcome = LiveVoiceEnd['update']['outcome']

/** State of one live voice conversation, from the user's click to its end. */
interface LiveVoiceAttempt {
  readonly sessionId: string
  readonly media: LiveVoiceMedia
  /** The backend's id of the conversation; set once it has answered the offer. */
  interactionId?: string
  remoteStartPending: boolean
  mediaReady: boolean
  /** True after a stop or a failure, even if the backend still has to be told. */
  invalidated: boolean
  acpConnectionLost: boolean
  /**
   * Outcomes that the backend has reported. One may arrive before the reply to the start, which
   * brings the `interactionId`.
   */
  readonly outcomesByInteractionId: Map<string, LiveVoiceOutcome>
}

type State = Pick<LiveVoice, 'liveVoiceSessionId' | 'phase' | 'muted'>

async function stopLiveVoiceRemote(attempt: LiveVoiceAttempt): Promise<LiveVoiceOutcome> {
  const { sessionId, interactionId, acpConnectionLost, outcomesByInteractionId } = attempt
  if (!interactionId || acpConnectionLost) return 'stopped'
  try {
    await stopLiveVoiceInteraction(sessionId, interactionId)
    return 'stopped'
  } catch {
    // The request also fails when the conversation has just ended by itself.
    return outcomesByInteractionId.get(interactionId) ?? 'failed'
  }
}

interface LiveVoiceOptions {
  /** Id of the preferred microphone; empty for the system's default. */
  getPreferredMic: () => string
  /** Called when the system, not this window, has muted the microphone. */
  onSystemMute: () => void
}

/** Starts, mutes and stops the live voice conversation of a window. */
export function createLiveVoice({ getPreferredMic, onSystemMute }: LiveVoiceOptions) {
  const store = createStore<State>({ liveVoiceSessionId: undefined, phase: 'idle', muted: false })
  let current: LiveVoiceAttempt | undefined
  const isWanted = (attempt: LiveVoiceAttempt) => attempt === current && !attempt.invalidated

  function invalidate(attempt: LiveVoiceAttempt) {
    attempt.invalidated = true
    attempt.media.teardown()
  }

  function finish(attempt: LiveVoiceAttempt, outcome: LiveVoiceOutcome) {
    if (attempt !== current) return
    current = undefined
    invalidate(attempt)
    // After a failure the session id is kept, so that the user can try again there.
    if (outcome === 'failed') store.set({ phase: 'error', muted: false })
    else store.set({ phase: 'idle', muted: false, liveVoiceSessionId: undefined })
  }

  async function fail(attempt: LiveVoiceAttempt) {
    if (!isWanted(attempt)) return
    invalidate(attempt)
    if (attempt.interactionId) {
      store.set({ phase: 'stopping', muted: false })
      await stopLiveVoiceRemote(attempt)
    }
    finish(attempt, 'failed')
  }

  async function requestStart(attempt: LiveVoiceAttempt, offerSdp: string): Promise<string> {
    attempt.remoteStartPending = true
    try {
      const { interactionId, answerSdp } = await startLiveVoiceInteraction(
        attempt.sessionId,
        offerSdp,
      )
      attempt.interactionId = interactionId
      return answerSdp
    } finally {
      attempt.remoteStartPending = false
    }
  }

  async function connect(attempt: LiveVoiceAttempt, commentary: string) {
    const { media, outcomesByInteractionId } = attempt
    const offerSdp = await media.createOffer(getPreferredMic())
    if (!isWanted(attempt)) return
    const answerSdp = await requestStart(attempt, offerSdp)
    const earlyOutcome = outcomesByInteractionId.get(attempt.interactionId ?? '')
    if (earlyOutcome) return finish(attempt, earlyOutcome)
    if (!isWanted(attempt)) return finish(attempt, await stopLiveVoiceRemote(attempt))
    await media.applyAnswer(answerSdp)
    if (!isWanted(attempt)) return
    attempt.mediaReady = true
    media.setMuted(false)
    store.set({ phase: 'live' })
    media.sendCommentary(commentary)
  }

  async function start(sessionId: string, commentary = '') {
    if (current || isAcpReconnecting()) return
    const attempt: LiveVoiceAttempt = {
      sessionId,
      media: new LiveVoiceMedia(() => void fail(attempt), onSystemMute),
      remoteStartPending: false,
      mediaReady: false,
      invalidated: false,
      acpConnectionLost: false,
      outcomesByInteractionId: new Map(),
    }
    current = attempt
    store.set({ liveVoiceSessionId: sessionId, phase: 'connecting', muted: false })
    try {
      await connect(attempt, commentary)
    } catch (error) {
      if (!attempt.invalidated) {
        console.error('Live voice failed:', getErrorMessage(error))
        await fail(attempt)
      } else if (!attempt.interactionId) finish(attempt, 'stopped')
    }
  }

  async function stop() {
    const attempt = current
    if (!attempt || attempt.invalidated) return
    invalidate(attempt)
    const { interactionId, remoteStartPending } = attempt
    if (!interactionId && !remoteStartPending) return finish(attempt, 'stopped')
    store.set({ phase: 'stopping', muted: false })
    // Without an id the start request is still pending, and `connect` stops the conversation.
    if (interactionId) finish(attempt, await stopLiveVoiceRemote(attempt))
  }

  function toggleMute() {
    if (!current?.mediaReady || current.invalidated) return
    const muted = !store.get().muted
    current.media.setMuted(muted)
    store.set({ muted })
  }

  function onEnded({ sessionId, update }: LiveVoiceEnd) {
    if (current?.sessionId !== sessionId) return
    const { interactionId, outcome } = update
    current.outcomesByInteractionId.set(interactionId, outcome)
    if (current.interactionId === interactionId && !current.invalidated) finish(current, outcome)
  }

  function onReconnecting(isReconnecting: boolean) {
    if (!isReconnecting || !current) return
    current.acpConnectionLost = true
    finish(current, 'stopped')
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    start,
    stop,
    toggleMute,
    /** Subscribes to backend events. Returns a function that unsubscribes and ends live voice. */
    open() {
      const stops = [
        onLiveVoiceInteractionEnded(onEnded),
        subscribeAcpReconnecting(() => onReconnecting(isAcpReconnecting())),
      ]
      return () => {
        for (const stopListening of stops) stopListening()
        const attempt = current
        if (!attempt) return
        finish(attempt, 'stopped')
        void stopLiveVoiceRemote(attempt)
      }
    },
  }
}
