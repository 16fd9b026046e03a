import { getErrorMessage } from '../../core/errors'
import { fromBase64 } from './base64'

const startTimeoutMs = 8000
const failed = '音频播放失败'
const neverStarted = '音频无法播放（可能被 CSP 或解码器拦住）'

let playing: { audio: HTMLAudioElement; end: () => void } | undefined

export const isSpeechPlaying = () => playing !== undefined && !playing.audio.paused

export function stopSpeechAudio(): void {
  playing?.audio.pause()
  playing?.end()
}

/** Resolves when the audio has ended or was stopped, with a text when it could not be played. */
export async function playSpeechAudio(
  audioBase64: string,
  mimeType: string,
): Promise<string | undefined> {
  const source = URL.createObjectURL(new Blob([fromBase64(audioBase64)], { type: mimeType }))
  const audio = new Audio(source)
  let timer: ReturnType<typeof setTimeout> | undefined
  const failure = await new Promise<string | undefined>((resolve) => {
    const end = () => resolve(undefined)
    playing = { audio, end }
    audio.onended = end
    // The keyboard's media keys pause it too.
    audio.onpause = end
    audio.onerror = () => resolve(failed)
    audio.play().catch((error) => resolve(getErrorMessage(error)))
    timer = setTimeout(() => audio.currentTime === 0 && resolve(neverStarted), startTimeoutMs)
  })
  clearTimeout(timer)
  audio.pause()
  audio.removeAttribute('src')
  URL.revokeObjectURL(source)
  if (playing?.audio === audio) playing = undefined
  return failure
}
