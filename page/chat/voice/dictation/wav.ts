/**
 * Joins recorded frames and packs them into a WAV file, whose header is written field by field at
 * fixed offsets. Numbers are little-endian, hence the `true` in each call.
 */
export const sampleRate = 16_000

const headerSize = 44

export function concatSamples(frames: readonly Float32Array[]): Float32Array {
  const samples = new Float32Array(frames.reduce((sum, { length }) => sum + length, 0))
  let at = 0
  for (const frame of frames) {
    samples.set(frame, at)
    at += frame.length
  }
  return samples
}

/** Encodes samples as a WAV file of 16-bit mono PCM. */
export function encodeWav(samples: Float32Array, rate: number): Uint8Array {
  const file = new DataView(new ArrayBuffer(headerSize + samples.length * 2))
  const write = (at: number, text: string) => {
    for (const [index, letter] of text.split('').entries())
      file.setUint8(at + index, letter.charCodeAt(0))
  }
  write(0, 'RIFF')
  // Leaves out the first 8 bytes: 128 samples make a file of 300 bytes, and 292 is written here.
  file.setUint32(4, file.byteLength - 8, true)
  write(8, 'WAVEfmt ')
  file.setUint32(16, 16, true)
  file.setUint16(20, 1, true)
  file.setUint16(22, 1, true)
  file.setUint32(24, rate, true)
  file.setUint32(28, rate * 2, true)
  file.setUint16(32, 2, true)
  file.setUint16(34, 16, true)
  write(36, 'data')
  file.setUint32(40, samples.length * 2, true)
  // Clamped first, since `setInt16` wraps around: 1.5 would become 49150 and turn negative, but
  // now gives 32767.
  for (const [index, sample] of samples.entries())
    file.setInt16(headerSize + index * 2, Math.max(-1, Math.min(1, sample)) * 0x7fff, true)
  return new Uint8Array(file.buffer)
}
