import { getErrorMessage } from '../../core/errors'
import { playSpeechAudio } from './playSpeechAudio'
import { computeTtsChunkSize, splitSpeechText } from './speechText'

export { isSpeechPlaying } from './playSpeechAudio'

export interface SpeakResult {
  ok: boolean
  error?: string
  /** A later text or the user has ended it. */
  cancelled?: boolean
}

const cancelled: SpeakResult = { ok: false, error: 'cancelled', cancelled: true }

/** Aborted when everything that is being read, or waits for it, is to be silent. */
let silence = new AbortController()
/** Resolves when the last text in the queue has been read. */
let lastRead: Promise<unknown> = Promise.resolve()

/** Silences the window: the text being read, and all that wait behind it. */
export function stopSpeechPlayback(): void {
  silence.abort()
  silence = new AbortController()
  lastRead = Promise.resolve()
}

/** Reads a text aloud, in the place of whatever is being read. */
export async function speakText(text: string): Promise<SpeakResult> {
  if (!text.trim()) return { ok: false, error: 'empty' }
  stopSpeechPlayback()
  return enqueueSpeech(text)
}

/** Reads a text aloud after everything that is being read or waits. The signal ends only this text. */
export function enqueueSpeech(text: string, wanted?: AbortSignal): Promise<SpeakResult> {
  const signal = wanted ? AbortSignal.any([silence.signal, wanted]) : silence.signal
  const stopped = new Promise<SpeakResult>((resolve) => {
    signal.addEventListener('abort', () => resolve(cancelled), { once: true })
  })
  // The voice service may take long to answer; silence doesn't wait for it.
  const result = Promise.race([lastRead.then(() => read(text, signal)), stopped])
  lastRead = Promise.allSettled([lastRead, result])
  return result
}

const readTtsSpeed = () =>
  hostBridge.getSetting('kestroVoice').then(
    (voice) => voice?.ttsSpeed,
    () => undefined,
  )

const synthesize = (text: string) =>
  hostBridge.kestroVoice
    .synthesize({ text })
    .catch((error) => ({ success: false as const, error: getErrorMessage(error) }))

async function read(text: string, signal: AbortSignal): Promise<SpeakResult> {
  if (signal.aborted) return cancelled
  const chunks = splitSpeechText(text, computeTtsChunkSize(await readTtsSpeed()))
  if (signal.aborted) return cancelled

  let next = synthesize(chunks[0] ?? '')
  for (let index = 0; index < chunks.length; index++) {
    const speech = await next
    if (signal.aborted) return cancelled
    if (!speech.success) {
      console.warn('[kestro-tts]', speech.error)
      return { ok: false, error: speech.error }
    }
    // Fetched while this one plays, so that there is no gap between them.
    const following = chunks[index + 1]
    if (following) next = synthesize(following)
    const error = await playSpeechAudio(speech.audioBase64, speech.mimeType, signal)
    if (signal.aborted) return cancelled
    if (error) {
      console.warn('[kestro-tts] playback failed', error)
      return { ok: false, error }
    }
  }
  return { ok: true }
}
