import { getErrorMessage } from '../../core/errors'
import { playSpeechAudio } from './playSpeechAudio'
import { computeTtsChunkSize, splitSpeechText } from './splitSpeechText'

export { isSpeechPlaying } from './playSpeechAudio'

export interface SpeakResult {
  ok: boolean
  /** Missing when the audio can't be played, of which users need no details. */
  error?: string
  /** True when the user or a later text has stopped the reading. */
  cancelled?: boolean
}

const cancelled: SpeakResult = { ok: false, error: 'cancelled', cancelled: true }

/** Aborted to stop the current text and all queued ones. */
let allSpeech = new AbortController()
/** Resolves when the last text in the queue has been read. */
let lastRead: Promise<unknown> = Promise.resolve()

/** Stops the text that is being read, and empties the queue. */
export function stopSpeechPlayback(): void {
  allSpeech.abort()
  allSpeech = new AbortController()
  lastRead = Promise.resolve()
}

/** Reads a text aloud at once and stops all others. */
export async function speakText(text: string): Promise<SpeakResult> {
  if (!text.trim()) return { ok: false, error: 'empty' }
  stopSpeechPlayback()
  return enqueueSpeech(text)
}

/** Reads a text aloud after those in the queue. The signal `wanted` cancels only this text. */
export function enqueueSpeech(text: string, wanted?: AbortSignal): Promise<SpeakResult> {
  const signal = wanted ? AbortSignal.any([allSpeech.signal, wanted]) : allSpeech.signal
  const stopped = new Promise<SpeakResult>((resolve) => {
    signal.addEventListener('abort', () => resolve(cancelled), { once: true })
  })
  // Resolves at once when stopped, even if the voice service hasn't answered yet.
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
    // Fetches the next part while this one plays, so that there is no gap between them.
    const following = chunks[index + 1]
    if (following) next = synthesize(following)
    const end = await playSpeechAudio(speech.audioBase64, speech.mimeType, signal)
    if (end === 'paused' && !signal.aborted) stopSpeechPlayback()
    if (signal.aborted || end === 'paused') return cancelled
    if (end !== 'ended') {
      console.warn('[kestro-tts] playback failed', end.error)
      return { ok: false }
    }
  }
  return { ok: true }
}
