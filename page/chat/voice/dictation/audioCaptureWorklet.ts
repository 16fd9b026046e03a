// Globals of the audio thread, on which this file runs.
declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: new () => AudioWorkletProcessor): void

/** Sends the microphone's samples to the page. */
class AudioCaptureProcessor extends AudioWorkletProcessor {
  process([input]: Float32Array[][]): boolean {
    const samples = input?.[0]?.slice()
    if (samples?.length) this.port.postMessage(samples, [samples.buffer])
    return true
  }
}

registerProcessor('audio-capture', AudioCaptureProcessor)
