import { getErrorMessage } from '../../core/errors'
import { playSpeechAudio, stopSpeechAudio } from './playSpeechAudio'
import { computeTtsChunkSize, splitSpeechText } from './speechText'

export { isSpeechPlaying } from './playSpeechAudio'

export interface SpeakResult {
  ok: boolean
  error?: string
  /** A later text or the user has ended it. */
  cancelled?: boolean
}

const cancelled: SpeakResult = { ok: false, error: 'cancelled', cancelled: true }

/** Raised by whatever ends the speech of the moment. */
let generation = 0

export function stopSpeechPlayback(): void {
  generation += 1
  stopSpeechAudio()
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

/** Reads a text aloud, in the place of whatever is being read. */
export async function speakText(text: string): Promise<SpeakResult> {
  if (!text.trim()) return { ok: false, error: 'empty' }
  stopSpeechPlayback()
  const own = generation
  const isCancelled = () => own !== generation
  const chunks = splitSpeechText(text, computeTtsChunkSize(await readTtsSpeed()))
  if (isCancelled()) return cancelled

  let next = synthesize(chunks[0] ?? '')
  for (let index = 0; index < chunks.length; index++) {
    const speech = await next
    if (isCancelled()) return cancelled
    if (!speech.success) {
      console.warn('[kestro-tts]', speech.error)
      return { ok: false, error: speech.error }
    }
    // Fetched while this one plays, so that there is no gap between them.
    const following = chunks[index + 1]
    if (following) next = synthesize(following)
    const error = await playSpeechAudio(speech.audioBase64, speech.mimeType)
    if (isCancelled()) return cancelled
    if (error) {
      console.warn('[kestro-tts] playback failed', error)
      return { ok: false, error }
    }
  }
  return { ok: true }
}
