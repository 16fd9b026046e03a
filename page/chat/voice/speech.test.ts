import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { speakText, stopSpeechPlayback } from './speech'
import { clearSpeechQueue, enqueueSpeech } from './speechQueue'
import { stubSpeaker } from './testSpeaker'

let speaker: ReturnType<typeof stubSpeaker>
beforeEach(() => {
  speaker = stubSpeaker()
  const getSetting = async () => undefined
  vi.stubGlobal('hostBridge', { getSetting, kestroVoice: speaker })
})
afterEach(() => {
  clearSpeechQueue()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('the next part of a long text is fetched while one plays, until the user stops it', async () => {
  const result = speakText('many words '.repeat(46))
  await vi.waitFor(() => expect(speaker.requested).toHaveLength(2))
  expect(speaker.played).toHaveLength(1)
  speaker.endPlayback()
  await vi.waitFor(() => expect(speaker.played).toHaveLength(2))
  expect(speaker.requested).toHaveLength(3)
  expect(speaker.requested.every(({ length }) => length <= 220)).toBe(true)

  stopSpeechPlayback()
  expect(speaker.isSilent()).toBe(true)
  expect(await result).toMatchObject({ ok: false, cancelled: true })
  expect(speaker.played).toHaveLength(2)
})

test('a stop before the first sound ends the speech too', async () => {
  const result = speakText('Hello')
  stopSpeechPlayback()
  expect(await result).toMatchObject({ cancelled: true })
  expect(speaker.played).toEqual([])
})

test('a failure is told in the words of the voice service', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  speaker.synthesize.mockRejectedValueOnce(new Error('Out of voice'))
  expect(await speakText('Hello')).toEqual({ ok: false, error: 'Out of voice' })
})

test('queued sentences play one at a time, and none after a clear', async () => {
  enqueueSpeech('One')
  enqueueSpeech('Two')
  enqueueSpeech('Three')
  await vi.waitFor(() => expect(speaker.played).toEqual(['one']))
  speaker.endPlayback()
  await vi.waitFor(() => expect(speaker.requested).toEqual(['One', 'Two']))
  clearSpeechQueue()
  enqueueSpeech('Four')
  enqueueSpeech('Five')
  await vi.waitFor(() => expect(speaker.played).toContain('four'))
  speaker.endPlayback()
  await vi.waitFor(() => expect(speaker.played.slice(-2)).toEqual(['four', 'five']))
  expect(speaker.requested).not.toContain('Three')
})
