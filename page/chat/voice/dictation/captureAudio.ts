import { openMicrophone } from '../openMicrophone'
import workletUrl from './audioCaptureWorklet?worker&url'
import { createSoundCheck } from './soundCheck'
import { sampleRate } from './wav'

interface CaptureOptions {
  onFrame: (samples: Float32Array) => void
  /** Called when the microphone is unplugged or the system takes it away. */
  onEnded: () => void
  /** Tells whether nothing comes from the microphone, not even noise, as when it is muted. */
  onSilence: (isSilent: boolean) => void
  /** Ends the capture, also while the microphone is still being opened. */
  signal: AbortSignal
  preferredMic: string
}

/** Records from the microphone. Resolves once it is awake, but `onFrame` gets what is heard before. */
export async function captureAudio(options: CaptureOptions) {
  const { onFrame, onEnded, onSilence, signal, preferredMic } = options
  function releaseWith(release: () => void) {
    if (signal.aborted) release()
    signal.throwIfAborted()
    signal.addEventListener('abort', release, { once: true })
  }
  const stream = await openMicrophone(preferredMic)
  const tracks = stream.getTracks()
  releaseWith(() => {
    for (const track of tracks) track.stop()
  })
  for (const track of tracks) track.addEventListener('ended', onEnded, { signal })
  const context = new AudioContext({ sampleRate, sinkId: { type: 'none' } })
  releaseWith(() => void context.close())
  await context.audioWorklet.addModule(workletUrl)
  signal.throwIfAborted()

  const soundCheck = createSoundCheck({ tracks, onSilence, signal })
  const worklet = new AudioWorkletNode(context, 'audio-capture')
  worklet.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
    if (signal.aborted) return
    soundCheck.hear(data)
    onFrame(data)
  }
  // Audio nodes run only when they are connected to the output. The worklet itself plays nothing.
  context.createMediaStreamSource(stream).connect(worklet).connect(context.destination)
  await soundCheck.wakeUp()
}
