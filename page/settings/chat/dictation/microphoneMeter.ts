import { createStore } from '../../../core/store'

export const testMs = 5000

/** The loudness of a sound sample, from 0 to 1. */
export function measureLevel(bytes: Uint8Array): number {
  let sum = 0
  for (const byte of bytes) sum += ((byte - 128) / 128) ** 2
  return Math.min(1, 5 * Math.sqrt(sum / bytes.length))
}

/** Shows the microphone's level for some seconds, so that the user can check that it works. */
export function createMicrophoneMeter() {
  const store = createStore({ isTesting: false, level: 0 })
  let current = new AbortController()

  function stop() {
    current.abort()
    store.set({ isTesting: false, level: 0 })
  }

  async function listen(signal: AbortSignal, deviceId: string | undefined) {
    const stream = await navigator.mediaDevices.getUserMedia({
      audio: {
        echoCancellation: true,
        noiseSuppression: true,
        autoGainControl: true,
        ...(deviceId && { deviceId: { exact: deviceId } }),
      },
    })
    const release = () => {
      for (const track of stream.getTracks()) track.stop()
    }
    if (signal.aborted) return release()
    signal.addEventListener('abort', release, { once: true })

    const context = new AudioContext({ sinkId: { type: 'none' } })
    signal.addEventListener('abort', () => void context.close(), { once: true })
    const analyser = new AnalyserNode(context, { fftSize: 256 })
    context.createMediaStreamSource(stream).connect(analyser)
    const bytes = new Uint8Array(analyser.frequencyBinCount)
    function show() {
      if (signal.aborted) return
      analyser.getByteTimeDomainData(bytes)
      store.set({ level: measureLevel(bytes) })
      requestAnimationFrame(show)
    }
    show()
    setTimeout(() => !signal.aborted && stop(), testMs)
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    stop,
    /** Stops a running test first. Throws when the microphone can't be opened. */
    async start(deviceId?: string): Promise<void> {
      stop()
      const own = new AbortController()
      current = own
      store.set({ isTesting: true })
      try {
        await listen(own.signal, deviceId)
      } catch (error) {
        if (own.signal.aborted) return
        stop()
        throw error
      }
    },
  }
}
