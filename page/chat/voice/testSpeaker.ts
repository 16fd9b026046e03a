import { vi } from 'vitest'

/** Replaces the voice service and the browser's audio. Each text plays until `endPlayback`. */
export function stubSpeaker() {
  const requested: string[] = []
  const played: string[] = []
  let playing: FakeAudio | undefined

  class FakeAudio {
    paused = true
    currentTime = 0
    onended = () => {}
    onpause = () => {}
    constructor(readonly source: string) {}
    async play() {
      this.paused = false
      playing = this
      played.push(this.source)
    }
    pause() {
      if (this.paused) return
      this.paused = true
      queueMicrotask(this.onpause)
    }
    removeAttribute() {}
  }
  vi.stubGlobal('Audio', FakeAudio)
  vi.spyOn(URL, 'createObjectURL').mockImplementation((blob) => (blob as Blob).type)
  vi.spyOn(URL, 'revokeObjectURL').mockImplementation(() => {})

  return {
    requested,
    played,
    /**
     * For `hostBridge.kestroVoice`. Returns the text as media type, so that `played` can list it.
     */
    synthesize: vi.fn(async ({ text }: { text: string }) => {
      requested.push(text)
      return { success: true as const, audioBase64: '', mimeType: text.toLowerCase() }
    }),
    endPlayback() {
      playing?.onended()
    },
    /** As the media keys of a keyboard or headset do. */
    pausePlayback() {
      playing?.pause()
    },
    isSilent: () => playing?.paused ?? true,
  }
}
