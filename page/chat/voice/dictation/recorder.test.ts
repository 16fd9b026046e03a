import { beforeEach, expect, test, vi } from 'vitest'
import { captureAudio } from './captureAudio'
import { createRecorder } from './recorder'
import type { UtteranceRules } from './speechDetector'

vi.mock('./captureAudio', () => ({ captureAudio: vi.fn() }))

const frameMs = 8
const headerSize = 44
const rules: UtteranceRules = {
  loudness: 0.01,
  framesToStart: 2,
  endSilenceMs: 800,
  maxMs: 15_000,
  minMs: 700,
}

/** Recognition requests in the order in which they were made. */
let requests: { seconds: number; answer: (text: string) => void; fail: () => void }[]
let heard: string[]
beforeEach(() => {
  requests = []
  heard = []
})

function openRecorder(withPartials = false) {
  const recorder = createRecorder({
    rules,
    getPreferredMic: () => 'headset',
    recognise: (audio) =>
      new Promise((answer, reject) => {
        const seconds = (atob(audio).length - headerSize) / 2 / 16_000
        requests.push({ seconds, answer, fail: () => reject(new Error('No')) })
      }),
    onText: (text) => heard.push(text),
    onPartial: withPartials ? (text) => heard.push(`${text}…`) : undefined,
    onError: (message) => heard.push(`Error: ${message}`),
  })
  function hear(ms: number, level: number) {
    const frame = new Float32Array(128).fill(level)
    const { onFrame } = vi.mocked(captureAudio).mock.lastCall?.[0] ?? {}
    for (let at = 0; at < ms; at += frameMs) onFrame?.(frame)
  }
  return {
    ...recorder,
    speak: (ms: number) => hear(ms, 0.1),
    pause: (ms = 900) => hear(ms, 0),
  }
}

test('words spoken before the stop arrive in spoken order', async () => {
  const { start, speak, pause, stop, get } = openRecorder()
  await start()
  speak(1000)
  pause()
  speak(1000)
  pause()
  speak(1000)
  const finished = stop()
  expect(get()).toMatchObject({ isRecording: false, isTranscribing: true })
  expect(requests).toHaveLength(3)
  requests[2]?.answer('three')
  requests[1]?.answer('two')
  requests[0]?.answer('one')
  expect(await finished).toBe(true)
  expect(heard).toEqual(['one', 'two', 'three'])
  expect(get().isTranscribing).toBe(false)
})

test('a failed part is reported, and the stop resolves to false', async () => {
  const { start, speak, pause, stop } = openRecorder()
  await start()
  speak(1000)
  pause()
  speak(1000)
  const finished = stop()
  requests[1]?.answer('two')
  requests[0]?.fail()
  expect(await finished).toBe(false)
  expect(heard).toEqual(['Error: No', 'two'])
})

test('a new recording drops late words of the previous one', async () => {
  const { start, speak, stop } = openRecorder()
  await start()
  speak(1000)
  const finished = stop()
  await start()
  requests[0]?.answer('late')
  expect(await finished).toBe(false)
  expect(heard).toEqual([])
})

test('noise and very short utterances are not recognised', async () => {
  const { start, speak, pause, stop } = openRecorder()
  await start()
  speak(frameMs)
  pause()
  speak(500)
  expect(await stop()).toBe(true)
  expect(requests).toEqual([])
})

test('speech without a pause is split at the maximum length', async () => {
  const { start, speak } = openRecorder()
  await start()
  speak(15_000 + 15_000 + 100)
  expect(requests.map(({ seconds }) => Math.round(seconds))).toEqual([15, 15])
})

test('the soft beginning of a word is recognised with it, but nothing older', async () => {
  const { start, speak, pause, stop } = openRecorder()
  await start()
  pause()
  speak(1000)
  void stop()
  await start()
  speak(1000)
  void stop()
  expect(requests.map(({ seconds }) => seconds.toFixed(1))).toEqual(['1.2', '1.0'])
})

test('partial texts are requested one at a time, and never replace the final text', async () => {
  const { start, speak, pause } = openRecorder(true)
  await start()
  speak(800)
  expect(requests).toEqual([])
  speak(2000)
  expect(requests).toHaveLength(1)
  requests[0]?.answer('good')
  await vi.waitFor(() => expect(heard).toEqual(['good…']))
  speak(100)
  expect(requests).toHaveLength(2)
  pause()
  requests[2]?.answer('good morning')
  await vi.waitFor(() => expect(heard).toEqual(['good…', 'good morning']))
  requests[1]?.answer('good mor')
  await new Promise((resolve) => setTimeout(resolve))
  expect(heard).toEqual(['good…', 'good morning'])
})

test('words on screen are not replaced by later ones, even if their final text fails', async () => {
  const { start, speak, pause } = openRecorder(true)
  await start()
  speak(1000)
  requests[0]?.answer('good morning')
  await vi.waitFor(() => expect(heard).toEqual(['good morning…']))
  pause()
  speak(1000)
  requests[2]?.answer('all')
  await new Promise((resolve) => setTimeout(resolve))
  expect(heard).toEqual(['good morning…'])
  requests[1]?.fail()
  await vi.waitFor(() => expect(heard).toContain('all…'))
  expect(heard).toEqual(['good morning…', 'good morning', 'Error: No', 'all…'])
})

test('a microphone that opens only after the stop is not used', async () => {
  let open = () => {}
  vi.mocked(captureAudio).mockImplementationOnce(async ({ signal }) => {
    await new Promise<void>((resolve) => {
      open = resolve
    })
    signal.throwIfAborted()
  })
  const { start, stop, get } = openRecorder()
  const started = start()
  await vi.waitFor(() => expect(captureAudio).toHaveBeenCalled())
  await stop()
  open()
  await started
  expect(get().isRecording).toBe(false)
  expect(heard).toEqual([])
})
