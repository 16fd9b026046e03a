// Runs on the audio thread, where these are global.
declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: new () => AudioWorkletProcessor): void

/** Hands the microphone's samples to the page, which does everything else. */
class AudioCaptureProcessor extends AudioWorkletProcessor {
  process([input]: Float32Array[][]): boolean {
    const samples = input?.[0]?.slice()
    if (samples?.length) this.port.postMessage(samples, [samples.buffer])
    return true
  }
}

registerProcessor('audio-capture', AudioCaptureProcessor)
