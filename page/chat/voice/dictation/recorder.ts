import { getErrorMessage } from '../../../core/errors'
import { createStore } from '../../../core/store'
import { toBase64 } from '../base64'
import { captureAudio } from './capture'
import { createUtteranceDetector, type Utterance, type UtteranceRules } from './utterances'
import { concatSamples, encodeWav, sampleRate } from './wav'

const firstPartialMs = 900
const partialIntervalMs = 1200

export interface RecorderOptions {
  rules: UtteranceRules
  getPreferredMic?: () => Promise<string>
  /** Takes a WAV file in Base64. */
  recognise: (audio: string) => Promise<string>
  onText: (text: string) => void
  /** Wants to know what is being said before it is complete. */
  onPartial?: (text: string) => void
  onError: (message: string) => void
}

/**
 * Turns speech into text. Several utterances may be recognised at once; their texts arrive in the
 * order in which they were spoken, also after a stop, until the next start or `discard`.
 */
export function createRecorder(options: RecorderOptions) {
  const { rules, onText, onPartial, onError } = options
  const utterances = createUtteranceDetector(rules)
  const store = createStore({ isRecording: false, isTranscribing: false })
  let microphone = new AbortController()
  /** Aborted when nobody waits for the texts any more. */
  let audience = new AbortController()
  /** Resolves after the last text, to whether all of them have arrived. */
  let texts = Promise.resolve(true)
  let partial: { utterance: Utterance; askedAtMs: number; text: string } | undefined
  let isPartialAwaited = false

  const recognise = (frames: Float32Array[]) =>
    options.recognise(toBase64(encodeWav(concatSamples(frames), sampleRate)))

  async function deliver(recognised: Promise<string>, before: Promise<boolean>) {
    const { signal } = audience
    const result = await recognised.then(
      (text) => ({ text }),
      (error: unknown) => ({ error }),
    )
    const isComplete = await before
    if (signal.aborted) return false
    if ('error' in result) {
      onError(getErrorMessage(result.error))
      return false
    }
    if (result.text) onText(result.text)
    return isComplete
  }

  function transcribe(frames: Float32Array[] | undefined) {
    if (!frames) return
    store.set({ isTranscribing: true })
    const all = deliver(recognise(frames), texts)
    texts = all
    void all.then(() => {
      if (texts === all) store.set({ isTranscribing: false })
    })
  }

  async function askForPartial() {
    const utterance = utterances.getCurrent()
    if (!onPartial || isPartialAwaited || utterance.ms < firstPartialMs) return
    if (partial?.utterance !== utterance) partial = { utterance, askedAtMs: -Infinity, text: '' }
    if (utterance.ms - partial.askedAtMs < partialIntervalMs) return
    const { text: previous } = partial
    partial.askedAtMs = utterance.ms
    isPartialAwaited = true
    // The next one, or the whole utterance, makes up for a failure.
    const text = await recognise(utterance.frames).catch(() => '')
    isPartialAwaited = false
    if (!text || text === previous || utterance !== utterances.getCurrent()) return
    partial.text = text
    onPartial(text)
  }

  function discard() {
    microphone.abort()
    audience.abort()
    audience = new AbortController()
    texts = Promise.resolve(true)
    utterances.finish()
    store.set({ isRecording: false, isTranscribing: false })
  }

  /** Resolves after the last words, to whether all of them have arrived. */
  function stop(): Promise<boolean> {
    microphone.abort()
    store.set({ isRecording: false })
    transcribe(utterances.finish())
    return texts
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    discard,
    stop,

    async start(): Promise<void> {
      discard()
      const own = new AbortController()
      const { signal } = own
      microphone = own
      try {
        const preferredMic = await options.getPreferredMic?.()
        await captureAudio({
          preferredMic,
          signal,
          onEnded: stop,
          onFrame(frame) {
            transcribe(utterances.hear(frame))
            void askForPartial()
          },
        })
        if (!signal.aborted) store.set({ isRecording: true })
      } catch (error) {
        if (signal.aborted) return
        own.abort()
        onError(getErrorMessage(error))
      }
    },
  }
}
