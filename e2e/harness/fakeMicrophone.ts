import { chmodSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { findChromium } from '../../dev/desktop/chromium'
import { encodeWav } from '../../page/chat/voice/dictation/wav'

const sampleRate = 16_000

/** Synthesises a buzz with the rhythm of syllables, which noise suppression takes for speech. */
function speak(seconds: number, silence: number): Float32Array {
  const samples = new Float32Array((seconds + silence) * sampleRate)
  for (let at = 0; at < seconds * sampleRate; at++) {
    const time = at / sampleRate
    const pitch = 140 + 40 * Math.sin(2 * Math.PI * 1.3 * time)
    const syllable = Math.max(0, Math.sin(2 * Math.PI * 4 * time)) ** 0.5
    const buzz = [1, 2, 3, 4, 5].map((harmonic) => Math.sin(2 * Math.PI * pitch * harmonic * time))
    samples[at] = 0.15 * syllable * buzz.reduce((sum, wave) => sum + wave, 0)
  }
  return samples
}

/**
 * Returns environment variables with which the microphone hears two seconds of speech, then two of
 * silence, in a loop.
 */
export function fakeMicrophone(folder: string): Record<string, string> {
  const recording = join(folder, 'speech.wav')
  const chromium = join(folder, 'chromium')
  writeFileSync(recording, encodeWav(speak(2, 2), sampleRate))
  const command = `exec '${findChromium()}' --use-file-for-fake-audio-capture='${recording}' "$@"`
  writeFileSync(chromium, `#!/bin/sh\n${command}\n`)
  chmodSync(chromium, 0o755)
  return { QEM_CHROMIUM: chromium }
}
