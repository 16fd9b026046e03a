import { getErrorMessage } from '../../core/errors'
import { fromBase64 } from './base64'

const startTimeoutMs = 8000
const failed = 'The audio could not be decoded'
const neverStarted = 'The audio did not start'

let playing: HTMLAudioElement | undefined

export const isSpeechPlaying = () => playing !== undefined && !playing.paused

/**
 * How a playback ended. The user pauses it with the media keys of a keyboard or headset. The error is
 * for the log.
 */
type PlaybackEnd = 'ended' | 'paused' | { error: string }

/** Plays audio. Resolves when it has ended, has failed or was stopped. */
export async function playSpeechAudio(
  audioBase64: string,
  mimeType: string,
  signal: AbortSignal,
): Promise<PlaybackEnd> {
  const source = URL.createObjectURL(new Blob([fromBase64(audioBase64)], { type: mimeType }))
  const audio = new Audio(source)
  const stop = () => audio.pause()
  signal.addEventListener('abort', stop, { once: true })
  let timer: ReturnType<typeof setTimeout> | undefined
  const end = await new Promise<PlaybackEnd>((resolve) => {
    const fail = (error: string) => resolve({ error })
    playing = audio
    audio.onended = () => resolve('ended')
    // Browsers also send this event right before `ended`.
    audio.onpause = () => resolve(audio.ended ? 'ended' : 'paused')
    audio.onerror = () => fail(failed)
    audio.play().catch((error) => fail(getErrorMessage(error)))
    timer = setTimeout(() => audio.currentTime === 0 && fail(neverStarted), startTimeoutMs)
  })
  clearTimeout(timer)
  signal.removeEventListener('abort', stop)
  audio.pause()
  audio.removeAttribute('src')
  URL.revokeObjectURL(source)
  if (playing === audio) playing = undefined
  return end
}
