import { sampleRate } from './wav'

export interface UtteranceRules {
  /** The level above which a frame counts as speech. */
  loudness: number
  /** That many loud frames in a row begin an utterance. */
  framesToStart: number
  endSilenceMs: number
  longestMs: number
  /** Less is a cough, or a touch of the microphone. */
  shortestMs: number
}

/** What is being said, from its first loud frame on. */
export interface Utterance {
  readonly frames: Float32Array[]
  ms: number
}

function measureLevel(frame: Float32Array): number {
  let sum = 0
  for (const sample of frame) sum += sample * sample
  return Math.sqrt(sum / frame.length)
}

/**
 * Cuts what the microphone hears into utterances. Time is counted in samples, so a page that is
 * late with its frames cuts at the same places.
 */
export function createUtteranceDetector(rules: UtteranceRules) {
  const begin = (): Utterance => ({ frames: [], ms: 0 })
  let current = begin()
  let loudFrames = 0
  let silenceMs = 0

  /** Ends the utterance of the moment, and gives its frames if there is enough of it. */
  function finish(): Float32Array[] | undefined {
    const { frames, ms } = current
    current = begin()
    loudFrames = 0
    silenceMs = 0
    return frames.length > 0 && ms >= rules.shortestMs ? frames : undefined
  }

  return {
    finish,
    getCurrent: () => current,
    /** Gives the frames of the utterance that ends with this one. */
    hear(frame: Float32Array): Float32Array[] | undefined {
      const isLoud = measureLevel(frame) > rules.loudness
      loudFrames = isLoud ? loudFrames + 1 : 0
      if (current.frames.length === 0 && loudFrames < rules.framesToStart) return undefined
      const ms = (frame.length / sampleRate) * 1000
      current.frames.push(frame)
      current.ms += ms
      silenceMs = isLoud ? 0 : silenceMs + ms
      const isOver = silenceMs > rules.endSilenceMs || current.ms >= rules.longestMs
      return isOver ? finish() : undefined
    },
  }
}
