import workletUrl from './audioCaptureWorklet?worker&url'
import { sampleRate } from './wav'

interface CaptureOptions {
  onFrame: (samples: Float32Array) => void
  /** Called when the microphone is unplugged or the system takes it away. */
  onEnded: () => void
  /** Ends the capture, also while the microphone is still being opened. */
  signal: AbortSignal
  preferredMic?: string
}

const isMicrophoneMissing = (error: unknown) =>
  error instanceof Error && ['NotFoundError', 'OverconstrainedError'].includes(error.name)

async function openMicrophone(preferredMic?: string): Promise<MediaStream> {
  const audio = {
    channelCount: 1,
    echoCancellation: true,
    noiseSuppression: true,
    autoGainControl: true,
  }
  const { mediaDevices } = navigator
  if (!preferredMic) return mediaDevices.getUserMedia({ audio })
  try {
    return await mediaDevices.getUserMedia({
      audio: { ...audio, deviceId: { exact: preferredMic } },
    })
  } catch (error) {
    if (isMicrophoneMissing(error)) return mediaDevices.getUserMedia({ audio })
    throw error
  }
}

/** Records from the microphone. Resolves once the recording has started. */
export async function captureAudio(options: CaptureOptions) {
  const { onFrame, onEnded, signal, preferredMic } = options
  function releaseWith(release: () => void) {
    if (signal.aborted) release()
    signal.throwIfAborted()
    signal.addEventListener('abort', release, { once: true })
  }
  const stream = await openMicrophone(preferredMic)
  releaseWith(() => {
    for (const track of stream.getTracks()) track.stop()
  })
  for (const track of stream.getTracks()) track.addEventListener('ended', onEnded, { signal })
  const context = new AudioContext({ sampleRate })
  releaseWith(() => void context.close())
  await context.audioWorklet.addModule(workletUrl)
  signal.throwIfAborted()

  const worklet = new AudioWorkletNode(context, 'audio-capture')
  worklet.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
    if (!signal.aborted) onFrame(data)
  }
  // Audio nodes run only when they are connected to the output. The worklet itself plays nothing.
  context.createMediaStreamSource(stream).connect(worklet).connect(context.destination)
}
