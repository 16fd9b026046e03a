import { getErrorMessage } from '../../core/errors'

export interface SpeakResult {
  ok: boolean
  error?: string
  /** A later text or the user has ended it. */
  cancelled?: boolean
}

let playing: HTMLAudioElement | undefined
let generation = 0

export const isSpeechPlaying = () => playing !== undefined && !playing.paused

export function stopSpeechPlayback() {
  generation += 1
  playing?.pause()
  playing = undefined
}

async function play(source: string) {
  const audio = new Audio(source)
  playing = audio
  const ended = new Promise<void>((resolve) => {
    audio.onended = () => resolve()
    audio.onpause = () => resolve()
  })
  await audio.play()
  await ended
}

/** Reads a text aloud, in the place of whatever is being read. */
export async function speakText(text: string): Promise<SpeakResult> {
  stopSpeechPlayback()
  const own = generation
  try {
    const speech = await hostBridge.kestroVoice.synthesize({ text })
    if (own !== generation) return { ok: false, error: 'cancelled', cancelled: true }
    if (!speech.success) return { ok: false, error: speech.error }
    await play(`data:${speech.mimeType};base64,${speech.audioBase64}`)
    if (own !== generation) return { ok: false, error: 'cancelled', cancelled: true }
    return { ok: true }
  } catch (error) {
    return { ok: false, error: getErrorMessage(error) }
  }
}
