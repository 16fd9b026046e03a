import { speakText, stopSpeechPlayback } from './speech'

let sentences: string[] = []
let isSpeaking = false
/** Raised by every clear. */
let generation = 0

async function speakAll() {
  isSpeaking = true
  const own = generation
  for (let text = sentences.shift(); text !== undefined; text = sentences.shift()) {
    const { ok, error } = await speakText(text)
    // Whatever is queued now belongs to a later run.
    if (own !== generation) return
    if (!ok) console.warn('[speech-queue] sentence failed', error)
  }
  isSpeaking = false
}

/** Speaks a sentence once those before it have been spoken. */
export function enqueueSpeech(sentence: string): void {
  if (!sentence.trim()) return
  sentences.push(sentence.trim())
  if (!isSpeaking) void speakAll()
}

/** Ends the speech of the moment too. */
export function clearSpeechQueue(): void {
  generation += 1
  sentences = []
  isSpeaking = false
  stopSpeechPlayback()
}
