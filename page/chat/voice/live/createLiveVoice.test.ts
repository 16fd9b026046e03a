/*
 * Runs the live voice store through its phases, with media and backend replaced by promises that
 * each test settles by hand. This puts stops, failures and ends at exact points of the start,
 * which goes from the offer to the backend's answer and then to the media connection. Every test
 * begins with a start that is waiting for its offer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isAcpReconnecting, subscribeAcpReconnecting } from '../../../core/acp/connection'
import { tellLiveVoiceInteractionEnded } from '../../../core/chat/liveVoiceEnd'
import { createLiveVoice } from './createLiveVoice'
import { startLiveVoiceInteraction, stopLiveVoiceInteraction } from './liveVoiceCalls'

vi.mock('../../../core/acp/connection')
vi.mock('./liveVoiceCalls')
// The methods read `offer` and `connection` when they are called, so they get the promises that
// `beforeEach` made for the current test.
vi.mock('./liveVoiceMedia', () => ({
  LiveVoiceMedia: class {
    createOffer = () => offer
    applyAnswer = () => connection
    setMuted = (isMuted: boolean) => (isHeard = !isMuted)
    sendCommentary() {}
    /**
     * Shares `isHeard` with `setMuted`, so the tests can tell whether the microphone is still open
     * to the conversation.
     */
    teardown = () => (isHeard = false)
    constructor(onMediaFailure: () => void) {
      failMedia = onMediaFailure
    }
  },
}))

/**
 * A promise that is settled from outside. Its executor runs synchronously, so both functions are
 * the real ones by the time they are attached.
 */
function hold<Value>() {
  let resolve = (_value: Value) => {}
  let reject = (_error: Error) => {}
  const promise = new Promise<Value>((yes, no) => {
    resolve = yes
    reject = no
  })
  return Object.assign(promise, { resolve, reject })
}
/**
 * A timer fires after all pending promise callbacks, so whatever a settled promise sets off has
 * run by then, as long as it waits for nothing else.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

let offer: ReturnType<typeof hold<string>>
let answer: ReturnType<typeof hold<{ interactionId: string; answerSdp: string }>>
let connection: ReturnType<typeof hold<void>>
let failMedia: () => void
let isHeard: boolean
let voice: ReturnType<typeof createLiveVoice>
let close: () => void

beforeEach(() => {
  offer = hold()
  answer = hold()
  connection = hold()
  isHeard = false
  vi.mocked(subscribeAcpReconnecting).mockReturnValue(() => {})
  vi.mocked(isAcpReconnecting).mockReturnValue(false)
  vi.mocked(startLiveVoiceInteraction).mockReturnValue(answer)
  vi.mocked(stopLiveVoiceInteraction).mockResolvedValue()
  voice = createLiveVoice({ getPreferredMic: () => '', onSystemMute() {} })
  close = voice.open()
  void voice.start('session')
})
afterEach(() => {
  // Closing may send a stop, so it comes before the mocks are cleared. Otherwise that call would
  // count in the next test.
  close()
  vi.clearAllMocks()
})

const phase = () => voice.get().phase
const interaction = { interactionId: 'one', answerSdp: '' }
/**
 * Plays the backend's notice that a conversation has ended. The identifier can differ from the
 * running one, to show that such a notice is ignored.
 */
const end = (outcome: 'stopped' | 'failed', interactionId = 'one') =>
  tellLiveVoiceInteractionEnded({
    sessionId: 'session',
    update: { sessionUpdate: 'live_voice_interaction_ended', interactionId, outcome },
  })
async function goLive() {
  offer.resolve('')
  answer.resolve(interaction)
  connection.resolve()
  await vi.waitFor(() => expect(phase()).toBe('live'))
}

test('a stop during the request for the microphone ends live voice at once', async () => {
  await voice.stop()
  expect(phase()).toBe('idle')
  // The microphone is granted after the stop. The abandoned start must not go on to the backend.
  offer.resolve('')
  await settle()
  expect(startLiveVoiceInteraction).not.toHaveBeenCalled()
})

test('a stop while the backend starts is sent once the backend has answered', async () => {
  offer.resolve('')
  await vi.waitFor(() => expect(startLiveVoiceInteraction).toHaveBeenCalled())
  // There is no interaction to name in a stop yet, so the phase stays at stopping until the answer
  // brings its identifier.
  await voice.stop()
  expect(phase()).toBe('stopping')
  answer.resolve(interaction)
  await vi.waitFor(() => expect(phase()).toBe('idle'))
  expect(stopLiveVoiceInteraction).toHaveBeenCalledExactlyOnceWith('session', 'one')
})

test('a media failure that arrives after a stop is ignored', async () => {
  offer.resolve('')
  answer.resolve(interaction)
  await settle()
  await voice.stop()
  // The connection was still pending at the stop. Its late rejection must neither show an error
  // nor send a second stop.
  connection.reject(new Error('Torn down'))
  await settle()
  expect(phase()).toBe('idle')
  expect(stopLiveVoiceInteraction).toHaveBeenCalledTimes(1)
})

test('an end that arrives before the reply to the start counts', async () => {
  offer.resolve('')
  await settle()
  // The identifier can't be matched before the answer arrives, so the phase stays at connecting
  // and the failure takes effect afterwards.
  end('failed')
  expect(phase()).toBe('connecting')
  answer.resolve(interaction)
  await vi.waitFor(() => expect(phase()).toBe('error'))
  expect(voice.get().liveVoiceSessionId).toBe('session')
})

test('the user mutes a live conversation, and the agent ends it', async () => {
  await goLive()
  // Only `setMuted(false)` makes this true, so going live must have opened the microphone.
  expect(isHeard).toBe(true)
  voice.toggleMute()
  expect([voice.get().muted, isHeard]).toEqual([true, false])
  end('stopped', 'another')
  expect(phase()).toBe('live')
  end('stopped')
  expect(voice.get()).toEqual({ phase: 'idle', muted: false, liveVoiceSessionId: undefined })
})

test('a lost connection to the backend ends live voice without sending a stop', async () => {
  await goLive()
  vi.mocked(isAcpReconnecting).mockReturnValue(true)
  // Calls the listener that the store subscribed last, as if the connection had just dropped.
  vi.mocked(subscribeAcpReconnecting).mock.lastCall?.[0](true)
  expect([phase(), isHeard]).toEqual(['idle', false])
  // Still reconnecting, so this start must be refused.
  await voice.start('session')
  expect(phase()).toBe('idle')
  expect(stopLiveVoiceInteraction).not.toHaveBeenCalled()
})

test('a media failure stops the backend too, and the user can try again', async () => {
  await goLive()
  failMedia()
  // The interaction is known here, so the stop goes out first and the error shows once it is done.
  // In the next test the identifier is missing, and the error shows at once.
  expect(phase()).toBe('stopping')
  await vi.waitFor(() => expect(phase()).toBe('error'))
  expect(stopLiveVoiceInteraction).toHaveBeenCalledTimes(1)
  void voice.start('session')
  expect(phase()).toBe('connecting')
})

test('unplugging the microphone while the backend starts stops the backend too', async () => {
  offer.resolve('')
  await vi.waitFor(() => expect(startLiveVoiceInteraction).toHaveBeenCalled())
  failMedia()
  expect(phase()).toBe('error')
  // The start succeeds after the failure. The backend now has a conversation that nobody uses,
  // which must be stopped without hiding the error.
  answer.resolve(interaction)
  await vi.waitFor(() => expect(stopLiveVoiceInteraction).toHaveBeenCalledTimes(1))
  expect(phase()).toBe('error')
})

test('a stop that races with the end of the conversation is no failure', async () => {
  await goLive()
  // The end arrives while the stop is under way, and then the stop fails because nothing is left
  // to end. The phase must follow the end, not the rejection.
  vi.mocked(stopLiveVoiceInteraction).mockImplementation(async () => {
    end('stopped')
    throw new Error('There is no such conversation')
  })
  await voice.stop()
  expect(phase()).toBe('idle')
})

test('a window that closes stops the conversation', async () => {
  await goLive()
  close()
  expect(isHeard).toBe(false)
  // Checked without waiting, since a closing window leaves no time for later steps.
  expect(stopLiveVoiceInteraction).toHaveBeenCalledExactlyOnceWith('session', 'one')
})
