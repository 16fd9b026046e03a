import { getErrorMessage } from '../../core/errors'
import { fromBase64 } from './base64'

const startTimeoutMs = 8000
const failed = '音频播放失败'
const neverStarted = '音频无法播放（可能被 CSP 或解码器拦住）'

let playing: HTMLAudioElement | undefined

export const isSpeechPlaying = () => playing !== undefined && !playing.paused

/** Plays audio. Resolves when it has ended or was stopped; with an error text if it has failed. */
export async function playSpeechAudio(
  audioBase64: string,
  mimeType: string,
  signal: AbortSignal,
): Promise<string | undefined> {
  const source = URL.createObjectURL(new Blob([fromBase64(audioBase64)], { type: mimeType }))
  const audio = new Audio(source)
  const stop = () => audio.pause()
  signal.addEventListener('abort', stop, { once: true })
  let timer: ReturnType<typeof setTimeout> | undefined
  const failure = await new Promise<string | undefined>((resolve) => {
    playing = audio
    audio.onended = () => resolve(undefined)
    // The user may also pause the audio with the keyboard's media keys, which counts as a stop.
    audio.onpause = () => resolve(undefined)
    audio.onerror = () => resolve(failed)
    audio.play().catch((error) => resolve(getErrorMessage(error)))
    timer = setTimeout(() => audio.currentTime === 0 && resolve(neverStarted), startTimeoutMs)
  })
  clearTimeout(timer)
  signal.removeEventListener('abort', stop)
  audio.pause()
  audio.removeAttribute('src')
  URL.revokeObjectURL(source)
  if (playing === audio) playing = undefined
  return failure
}
