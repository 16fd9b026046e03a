import { sleep } from '../../../core/sleep'
import { sampleRate } from './wav'

/** Wireless headsets deliver only zeros until they are awake, which takes up to two seconds. */
const wakeUpMs = 3000
/** Some microphones deliver zeros whenever nobody speaks, so a pause must not count as a fault. */
const longestPauseMs = 10_000
/** Filters still put out fainter samples after the input has ended. Microphone noise is louder. */
const faintest = 1e-6

interface Options {
  tracks: readonly Pick<MediaStreamTrack, 'muted' | 'addEventListener'>[]
  /** Tells whether nothing comes from the microphone, not even noise, as when it is muted. */
  onSilence: (isSilent: boolean) => void
  signal: AbortSignal
}

/** Notices microphones that are asleep, muted or switched off. `hear` takes all their frames. */
export function createSoundCheck({ tracks, onSilence, signal }: Options) {
  let msSinceSound = Number.POSITIVE_INFINITY
  const hasSound = () => msSinceSound <= longestPauseMs
  let onChange = () => {}
  const tell = () => onSilence(!hasSound() || tracks.some(({ muted }) => muted))
  return {
    hear(frame: Float32Array) {
      const hadSound = hasSound()
      const isSound = frame.some((sample) => Math.abs(sample) > faintest)
      msSinceSound = isSound ? 0 : msSinceSound + (frame.length / sampleRate) * 1000
      if (hadSound !== hasSound()) onChange()
    },
    /** Resolves with the first sound, or after a while without any. */
    async wakeUp(): Promise<void> {
      const firstSound = new Promise<void>((resolve) => {
        onChange = resolve
      })
      if (!hasSound()) await Promise.race([firstSound, sleep(wakeUpMs, signal)])
      signal.throwIfAborted()
      // Not before the microphone is awake: until then it may count as muted.
      tell()
      onChange = tell
      for (const track of tracks)
        for (const change of ['mute', 'unmute']) track.addEventListener(change, tell, { signal })
    },
  }
}
