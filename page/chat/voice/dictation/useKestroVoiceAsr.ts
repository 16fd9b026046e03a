/*
 * Feeds segments cut by the gateway's rules to the host's transcription and passes the texts on.
 * `enabled` is checked at the start alone, so switching it off does not end a running recording.
 */
import { gatewayRules } from './speechDetector'
import { useRecorder } from './useRecorder'

async function recognise(audioBase64: string): Promise<string> {
  const fileName = `segment-${Date.now()}.wav`
  const segment = { audioBase64, mimeType: 'audio/wav', fileName }
  const transcript = await hostBridge.kestroVoice.transcribe(segment)
  // A failed transcription comes back as a value, so it is thrown here to reject like a failed
  // call.
  if (!transcript.success) throw new Error(transcript.error)
  return transcript.text.trim()
}

interface Options {
  enabled: boolean
  onPartial: (text: string) => void
  onFinal: (text: string) => void
  onError: (message: string) => void
}

/** Dictation through the voice gateway, which shows the words while they are being spoken. */
export function useKestroVoiceAsr({ enabled, onPartial, onFinal, onError }: Options) {
  const recorder = useRecorder({
    rules: gatewayRules,
    recognise,
    onPartial,
    onText: onFinal,
    onError,
  })
  return {
    ...recorder,
    start: () => (enabled ? recorder.start() : onError('Kestro 语音听写未开启')),
  }
}
