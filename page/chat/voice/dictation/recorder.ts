import { getErrorMessage } from '../../../core/errors'
import { createStore } from '../../../core/store'
import { toBase64 } from '../base64'
import { captureAudio } from './captureAudio'
import { createSpeechDetector, type Utterance, type UtteranceRules } from './speechDetector'
import { concatSamples, encodeWav, sampleRate } from './wav'

const firstPartialMs = 900
const partialIntervalMs = 1200

export interface RecorderOptions {
  rules: UtteranceRules
  /** Id of the preferred microphone; empty for the system's default. */
  getPreferredMic: () => string
  /** Transcribes a WAV file, which is given in Base64. */
  recognise: (audio: string) => Promise<string>
  onText: (text: string) => void
  /** Receives preliminary texts while the user is still speaking. */
  onPartial?: (text: string) => void
  onError: (message: string) => void
}

/**
 * Turns speech into text. Several utterances may be recognised at once, but their texts arrive in
 * spoken order. After `stop` the last texts still arrive, until the next `start` or `discard`.
 */
export function createRecorder(options: RecorderOptions) {
  const { rules, onText, onPartial, onError } = options
  const utterances = createSpeechDetector(rules)
  const idle = { isStarting: false, isRecording: false, isSilent: false }
  const store = createStore({ ...idle, isTranscribing: false })
  let microphone = new AbortController()
  /** Aborted when texts that haven't arrived yet must be dropped. */
  let delivery = new AbortController()
  /** Resolves after the last text; false when any of them failed or was dropped. */
  let texts = Promise.resolve(true)
  let partial: { utterance: Utterance; askedAtMs: number; text: string } | undefined
  let isPartialAwaited = false

  const recognise = (frames: Float32Array[]) =>
    options.recognise(toBase64(encodeWav(concatSamples(frames), sampleRate)))

  /** `known` is the preliminary text, which stays when the final one can't be recognised. */
  async function deliver(recognised: Promise<string>, known: string, before: Promise<boolean>) {
    const { signal } = delivery
    const result = await recognised.then(
      (text) => ({ text }),
      (error: unknown) => ({ error }),
    )
    const isComplete = await before
    if (signal.aborted) return false
    if ('error' in result) {
      if (known) onText(known)
      onError(getErrorMessage(result.error))
      return false
    }
    if (result.text) onText(result.text)
    return isComplete
  }

  function transcribe(frames: Float32Array[] | undefined) {
    if (!frames) return
    store.set({ isTranscribing: true })
    const known = partial?.utterance.frames === frames ? partial.text : ''
    const all = deliver(recognise(frames), known, texts)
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
    const earlierTexts = texts
    // Ignores failures: the next partial text or the final one will replace it anyway.
    const text = await recognise(utterance.frames).catch(() => '')
    // The new words would replace those of an utterance whose final text hasn't arrived yet.
    await earlierTexts
    isPartialAwaited = false
    if (!text || text === previous || utterance !== utterances.getCurrent()) return
    partial.text = text
    onPartial(text)
  }

  function discard() {
    microphone.abort()
    delivery.abort()
    delivery = new AbortController()
    texts = Promise.resolve(true)
    utterances.finish()
    store.set({ ...idle, isTranscribing: false })
  }

  /** Resolves after the last text; false when any of them failed or was dropped. */
  function stop(): Promise<boolean> {
    microphone.abort()
    store.set(idle)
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
      store.set({ isStarting: true })
      try {
        await captureAudio({
          preferredMic: options.getPreferredMic(),
          signal,
          onEnded: stop,
          onSilence: (isSilent) => store.set({ isSilent }),
          onFrame(frame) {
            transcribe(utterances.hear(frame))
            void askForPartial()
          },
        })
        if (!signal.aborted) store.set({ isStarting: false, isRecording: true })
      } catch (error) {
        if (signal.aborted) return
        own.abort()
        store.set(idle)
        onError(getErrorMessage(error))
      }
    },
  }
}
