export function wavSeconds(wav: Buffer): number {
  if (wav.toString('latin1', 0, 4) !== 'RIFF' || wav.toString('latin1', 8, 12) !== 'WAVE') {
    throw new Error('The recording is no WAV file')
  }
  let bytesPerSecond = 0
  for (let at = 12; at + 8 <= wav.length; at += 8 + wav.readUInt32LE(at + 4)) {
    const chunk = wav.toString('latin1', at, at + 4)
    if (chunk === 'fmt ') bytesPerSecond = wav.readUInt32LE(at + 16)
    if (chunk === 'data' && bytesPerSecond > 0) return (wav.length - at - 8) / bytesPerSecond
  }
  throw new Error('The recording holds no sound')
}
