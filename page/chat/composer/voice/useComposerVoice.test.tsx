import { act, cleanup, fireEvent, renderHook, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defaultSettings, type KestroVoice } from '../../../../bridge/settings'
import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { isMicrophoneOn } from '../../../core/chat/spokenSession'
import { captureAudio } from '../../voice/dictation/captureAudio'
import { stubSpeaker } from '../../voice/testSpeaker'
import { useComposerVoice } from './useComposerVoice'

vi.mock('../../voice/dictation/captureAudio', () => ({ captureAudio: vi.fn() }))
let reconnecting = false
const listeners = new Set<() => void>()
vi.mock('../../../core/acp/connection', () => ({
  isAcpReconnecting: () => reconnecting,
  subscribeAcpReconnecting(listener: () => void) {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },
}))
let config = {}
vi.mock('../../../core/config/ConfigProvider', () => ({ useConfig: () => ({ config }) }))
vi.mock('../../../core/dictation', () => ({
  getDictationProviders: async () => ({ groq: { configured: true } }),
}))

let text = ''
const send = vi.fn()
const textBox = {
  getText: () => text,
  setText(now: string) {
    text = now
  },
  insert: vi.fn(),
  focus: vi.fn(),
  send,
}
const transcribe = vi.fn()
const hostEvents = new Map<string, () => void>()
const resting = { messages: [] as ChatMessage[], chatState: ChatState.Idle, isVisible: true }

beforeEach(() => {
  text = ''
  config = {}
  vi.clearAllMocks()
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

async function open(voice: Partial<KestroVoice>, loggedIn = false) {
  const speaker = stubSpeaker()
  vi.stubGlobal('hostBridge', {
    getSetting: async () => ({ ...defaultSettings.kestroVoice, ...voice }),
    onSettingsChanged: () => () => {},
    on: (name: string, listener: () => void) => hostEvents.set(name, listener),
    off: () => {},
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
    aqoGetStatus: async () => ({ loggedIn }),
    kestroVoice: { transcribe, synthesize: speaker.synthesize },
  })
  const hook = renderHook((props) => useComposerVoice({ textBox, ...props }), {
    initialProps: resting,
    wrapper: ({ children }) => <IntlProvider locale="en">{children}</IntlProvider>,
  })
  await waitFor(() => expect(hook.result.current.dictation.isShown).toBe(true))
  return { ...hook, speaker }
}

const withServer = { asrUrl: 'https://voice.example' }

/** Simulates one second of speech, then a pause that by default is long enough to end it. */
async function speak(pauseMs = 1200) {
  const { onFrame } = vi.mocked(captureAudio).mock.lastCall?.[0] ?? {}
  await act(async () => {
    for (let ms = 0; ms < 1000; ms += 8) onFrame?.(new Float32Array(128).fill(0.1))
    for (let ms = 0; ms < pauseMs; ms += 8) onFrame?.(new Float32Array(128))
  })
}

test.each([
  ['a server of their own', withServer, false, {}, true],
  ['an account', {}, true, {}, true],
  ['a provider of their own', {}, false, { voice_dictation_provider: 'groq' }, true],
  ['nothing set up', {}, false, {}, false],
])('the dictation button shows whether people with %s can dictate', async (...situation) => {
  const [, voice, isSignedIn, provider, isUsable] = situation
  config = provider
  const { result } = await open(voice, isSignedIn)
  await waitFor(() => expect(result.current.dictation.isUsable).toBe(isUsable))
})

test('the voice service hears the microphone chosen in the settings', async () => {
  config = { voice_dictation_preferred_mic: 'headset' }
  const { result } = await open(withServer)
  await act(async () => result.current.dictation.start())
  expect(vi.mocked(captureAudio).mock.lastCall?.[0].preferredMic).toBe('headset')
})

test('words that the recogniser doubles are written once for each time they were said', async () => {
  transcribe.mockResolvedValue({ success: true, text: '哈哈哈哈哈哈哈哈' })
  const { result } = await open(withServer)
  await act(async () => result.current.dictation.start())
  await speak()
  await speak()
  await waitFor(() => expect(text).toBe('哈哈哈哈 哈哈哈哈'))
})

test.each([
  ['leaving the chat', false],
  ['closing the window', true],
])('%s stops the recording, and the last words are still written', async (_how, isClosed) => {
  transcribe.mockResolvedValue({ success: true, text: 'good morning' })
  const { result, rerender } = await open(withServer)
  await act(async () => result.current.dictation.start())
  await speak(0)
  expect(isMicrophoneOn()).toBe(true)
  if (isClosed) act(() => hostEvents.get('window-hidden')?.())
  else rerender({ ...resting, isVisible: false })
  expect(result.current.isRecording).toBe(false)
  expect(isMicrophoneOn()).toBe(false)
  expect(vi.mocked(captureAudio).mock.lastCall?.[0].signal.aborted).toBe(true)
  await waitFor(() => expect(text).toBe('good morning'))
})

/** Holds the transcript of the next words until the returned function is called. */
function holdTranscript() {
  let answer = (_transcript: object) => {}
  transcribe.mockReturnValue(
    new Promise((resolve) => {
      answer = resolve
    }),
  )
  return () => answer({ success: true, text: 'good morning' })
}

test.each([
  ['goes on writing', 'Well, my', false, 'Well, good morning my'],
  ['has begun a new line', 'Well,\n', false, 'Well, good morning\n'],
  ['corrects what is there', 'Hi, you', false, 'Hi, you good morning'],
  ['goes on writing and presses Enter', 'Well, my', true, 'Well, good morning my'],
])('who %s before the last words arrive', async (_what, typed, isEntered, expected) => {
  const answer = holdTranscript()
  const { result } = await open({ ...withServer, asrAutoSend: true })
  text = 'Well,'
  await act(async () => result.current.dictation.start())
  await speak(0)
  await act(async () => void result.current.dictation.stop())
  text = typed
  if (isEntered) await act(async () => void result.current.dictation.finishAndSend())
  await act(async () => answer())
  // An unfinished message isn't sent by itself.
  expect([text, send.mock.calls.length > 0]).toEqual([expected, isEntered])
})

test('late words wait while the user composes a word with an input method', async () => {
  const answer = holdTranscript()
  const { result } = await open(withServer)
  await act(async () => result.current.dictation.start())
  await speak(0)
  await act(async () => void result.current.dictation.stop())
  fireEvent.compositionStart(document.body)
  await act(async () => answer())
  expect(text).toBe('')
  await act(async () => void fireEvent.compositionEnd(document.body))
  expect(text).toBe('good morning')
})

test('words transcribed after the user has left the chat are written but not sent', async () => {
  const answer = holdTranscript()
  const { result, rerender } = await open({ ...withServer, asrAutoSend: true })
  await act(async () => result.current.dictation.start())
  await speak(0)
  const stopped = result.current.dictation.stop()
  rerender({ ...resting, isVisible: false })
  await act(async () => {
    answer()
    await stopped
  })
  expect([text, send.mock.calls]).toEqual(['good morning', []])
})

test('a reply interrupted by a lost connection is read once, in full', async () => {
  const reply = (text: string): ChatMessage[] => [
    {
      id: 'reply',
      role: 'assistant',
      created: 0,
      content: [{ type: 'text', text }],
      metadata: { userVisible: true, agentVisible: true },
    },
  ]
  const setReconnecting = (now: boolean) => {
    reconnecting = now
    for (const listener of listeners) listener()
  }
  const { rerender, speaker } = await open({ ttsAutoSpeak: true })
  const show = (chatState: ChatState, text: string) =>
    act(async () => rerender({ chatState, messages: reply(text), isVisible: true }))
  await show(ChatState.Streaming, 'Before.')
  setReconnecting(true)
  await show(ChatState.Idle, 'Before.')
  setReconnecting(false)
  await show(ChatState.LoadingConversation, 'Before.')
  await show(ChatState.Streaming, 'Before.')
  await show(ChatState.Idle, 'Before. After.')
  expect(speaker.requested).toEqual(['Before. After.'])
})
