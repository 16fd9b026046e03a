import { sampleRate } from './wav'

export interface UtteranceRules {
  /** Root mean square of the samples above which a frame counts as speech. */
  loudness: number
  /** Number of loud frames in a row that start an utterance. */
  framesToStart: number
  endSilenceMs: number
  maxMs: number
  /** Shorter utterances are dropped as noise, such as a cough. */
  minMs: number
}

/** When speech begins and ends in a recording for the backend, which takes whole recordings. */
export const backendRules: UtteranceRules = {
  loudness: 0.015,
  framesToStart: 1,
  endSilenceMs: 800,
  maxMs: Number.POSITIVE_INFINITY,
  minMs: 0,
}

/** The same for the voice gateway, which takes short segments. */
export const gatewayRules: UtteranceRules = {
  loudness: 0.014,
  framesToStart: 2,
  endSilenceMs: 1100,
  maxMs: 15_000,
  minMs: 700,
}

export interface Utterance {
  /** Includes some frames from before the first loud one. */
  readonly frames: Float32Array[]
  /** Milliseconds from the first loud frame on. */
  ms: number
}

/** Frames kept from before the first loud one (0.2 s), since words begin softly with s, f or th. */
const framesBefore = 25

function measureLevel(frame: Float32Array): number {
  let sum = 0
  for (const sample of frame) sum += sample * sample
  return Math.sqrt(sum / frame.length)
}

/**
 * Splits the microphone's samples into utterances. Time is measured in samples, so frames that
 * arrive late don't change the result.
 */
export function createSpeechDetector(rules: UtteranceRules) {
  const begin = (): Utterance => ({ frames: [], ms: 0 })
  let current = begin()
  /** Latest frames that belong to no utterance. */
  let before: Float32Array[] = []
  let loudFrames = 0
  let silenceMs = 0

  /** Ends the current utterance and returns its frames, unless it is too short. */
  function finish(): Float32Array[] | undefined {
    const { frames, ms } = current
    current = begin()
    before = []
    loudFrames = 0
    silenceMs = 0
    return frames.length > 0 && ms >= rules.minMs ? frames : undefined
  }

  return {
    finish,
    getCurrent: () => current,
    /** Adds a frame. Returns all frames of the utterance if this one ends it. */
    hear(frame: Float32Array): Float32Array[] | undefined {
      const isLoud = measureLevel(frame) > rules.loudness
      loudFrames = isLoud ? loudFrames + 1 : 0
      if (current.frames.length === 0) {
        if (loudFrames < rules.framesToStart) {
          before = [...before, frame].slice(-framesBefore)
          return undefined
        }
        current.frames.push(...before)
      }
      const ms = (frame.length / sampleRate) * 1000
      current.frames.push(frame)
      current.ms += ms
      silenceMs = isLoud ? 0 : silenceMs + ms
      const isOver = silenceMs > rules.endSilenceMs || current.ms >= rules.maxMs
      return isOver ? finish() : undefined
    },
  }
}
