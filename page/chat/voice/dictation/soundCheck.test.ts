/*
 * Drives the sound check with a fake track and fake timers, so that no real microphone or waiting
 * is needed. `openMicrophone` starts `wakeUp` at once, and the tests then feed frames or mute
 * events and read the latest value that `onSilence` got.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSoundCheck } from './soundCheck'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const silence = new Float32Array(128)
/**
 * Above the threshold of 1e-6, so this single sample makes the whole frame count as sound.
 */
const noise = silence.with(5, 0.00003)

function openMicrophone(muted = false) {
  const track = Object.assign(new EventTarget(), { muted })
  const onSilence = vi.fn()
  const check = createSoundCheck({
    tracks: [track],
    onSilence,
    signal: new AbortController().signal,
  })
  const onAwake = vi.fn()
  void check.wakeUp().then(onAwake)
  return {
    hear: check.hear,
    onAwake,
    isSilent: () => onSilence.mock.lastCall?.[0],
    mute(isMuted: boolean) {
      // Set before the event, because the listener reads `muted` from the track.
      track.muted = isMuted
      track.dispatchEvent(new Event(isMuted ? 'mute' : 'unmute'))
    },
  }
}

test('a headset counts as awake with its first noise, though it was muted while asleep', async () => {
  const { hear, mute, onAwake, isSilent } = openMicrophone(true)
  hear(silence)
  // Half of the 3000 ms after which `wakeUp` gives up waiting for a sound.
  await vi.advanceTimersByTimeAsync(1500)
  expect(onAwake).not.toHaveBeenCalled()
  mute(false)
  hear(noise)
  await vi.advanceTimersByTimeAsync(0)
  expect(onAwake).toHaveBeenCalled()
  expect(isSilent()).toBe(false)
})

test('silence is told at the start, when the microphone is muted, and when it dies', async () => {
  const { hear, mute, onAwake, isSilent } = openMicrophone()
  hear(silence)
  await vi.advanceTimersByTimeAsync(3000)
  expect(onAwake).toHaveBeenCalled()
  expect(isSilent()).toBe(true)
  hear(noise)
  expect(isSilent()).toBe(false)
  mute(true)
  expect(isSilent()).toBe(true)
  mute(false)
  expect(isSilent()).toBe(false)

  const hearNothing = (seconds: number) => {
    // A frame of 128 samples lasts 8 ms at 16 kHz. Nine seconds stay within the allowed pause of
    // 10 s, and two more make 11 s.
    for (let ms = 0; ms < seconds * 1000; ms += 8) hear(silence)
  }
  hearNothing(9)
  expect(isSilent()).toBe(false)
  hearNothing(2)
  expect(isSilent()).toBe(true)
})
