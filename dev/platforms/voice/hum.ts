/**
 * Builds a mono WAV file in memory: a header of 44 bytes, then a sine wave in 16-bit samples. The
 * pitch is in hertz.
 */
const samplesPerSecond = 16_000
const secondsPerCharacter = 0.06

/** Returns a WAV file with a tone that lasts as long as speaking the text would. */
export function hum(text: string, speed: number, pitch: number): Buffer<ArrayBuffer> {
  // 100 characters at speed 1 give 96,000 samples, or 6 seconds; speed 2 halves that.
  const length = Math.round((samplesPerSecond * secondsPerCharacter * text.length) / speed)
  const wav = Buffer.alloc(44 + length * 2)
  wav.write('RIFF', 0)
  wav.writeUInt32LE(wav.length - 8, 4)
  wav.write('WAVEfmt ', 8)
  wav.writeUInt32LE(16, 16)
  wav.writeUInt16LE(1, 20)
  wav.writeUInt16LE(1, 22)
  wav.writeUInt32LE(samplesPerSecond, 24)
  wav.writeUInt32LE(samplesPerSecond * 2, 28)
  wav.writeUInt16LE(2, 32)
  wav.writeUInt16LE(16, 34)
  wav.write('data', 36)
  wav.writeUInt32LE(length * 2, 40)
  for (let at = 0; at < length; at++) {
    const angle = (2 * Math.PI * pitch * at) / samplesPerSecond
    wav.writeInt16LE(Math.round(Math.sin(angle) * 4000), 44 + at * 2)
  }
  return wav
}
