import { toBase64 } from '../base64'
import { encodeWav, sampleRate } from './wav'

const seconds = 0.3

/** Tests the voice gateway from the settings, by transcribing a moment of silence. */
export const tryRecognition = () =>
  hostBridge.kestroVoice.transcribe({
    audioBase64: toBase64(encodeWav(new Float32Array(seconds * sampleRate), sampleRate)),
    mimeType: 'audio/wav',
    fileName: 'probe.wav',
  })
