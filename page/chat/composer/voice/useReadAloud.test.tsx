import { act, cleanup, renderHook } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { defaultSettings } from '../../../../bridge/settings'
import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { dictation, spokenSession } from '../../../core/chat/spokenSession'
import { speakText, stopSpeechPlayback } from '../../voice/speechQueue'
import { stubSpeaker } from '../../voice/testSpeaker'
import { useReadAloud } from './useReadAloud'

afterEach(() => {
  cleanup()
  stopSpeechPlayback()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const message = (role: ChatMessage['role'], text: string): ChatMessage => ({
  id: text,
  role,
  created: 0,
  content: [{ type: 'text', text }],
  metadata: { userVisible: true, agentVisible: true },
})

function openComposer() {
  const speaker = stubSpeaker()
  vi.stubGlobal('hostBridge', { getSetting: async () => undefined, kestroVoice: speaker })
  const settings = { ...defaultSettings.kestroVoice, ttsAutoSpeak: true }
  const { result, rerender } = renderHook(
    ({ messages, chatState }) => useReadAloud(settings, messages, chatState, false),
    {
      initialProps: { messages: [message('user', 'Question')], chatState: ChatState.Streaming },
      wrapper: ({ children }) => <IntlProvider locale="en">{children}</IntlProvider>,
    },
  )
  const show = (chatState: ChatState, ...messages: ChatMessage[]) =>
    act(async () => rerender({ messages, chatState }))
  return { speaker, result, show }
}

test('each reply is read once, when it is complete, and a click stops it', async () => {
  const { speaker, result, show } = openComposer()
  await show(ChatState.Streaming, message('assistant', 'One'))
  expect(speaker.requested).toEqual([])
  await show(ChatState.Idle, message('assistant', 'One'))
  await show(ChatState.Idle, message('assistant', 'One'), message('user', 'More'))
  await show(ChatState.Idle, message('assistant', 'One'))
  expect(speaker.requested).toEqual(['One'])

  await vi.waitFor(() => expect(speaker.isSilent()).toBe(false))
  expect(result.current.isReading).toBe(true)
  await act(async () => result.current.toggle())
  expect(speaker.isSilent()).toBe(true)
  expect(result.current.isReading).toBe(false)
})

test('a reply of another chat is read after the current one', async () => {
  const { speaker, show } = openComposer()
  void speakText('Here')
  await vi.waitFor(() => expect(speaker.played).toEqual(['here']))
  await show(ChatState.Idle, message('assistant', 'There'))
  expect(speaker.isSilent()).toBe(false)
  speaker.endPlayback()
  await vi.waitFor(() => expect(speaker.played).toEqual(['here', 'there']))
})

test.each([
  ['a live voice conversation', () => spokenSession.set({ sessionId: 'another' })],
  ['a dictation', () => dictation.set({ isOn: true })],
])('no reply is read into %s', async (_what, begin) => {
  const { speaker, show } = openComposer()
  begin()
  await show(ChatState.Idle, message('assistant', 'Done'))
  spokenSession.set({ sessionId: undefined })
  dictation.set({ isOn: false })
  expect(speaker.requested).toEqual([])
})

test('a chat that is not on screen reads only new replies', async () => {
  const { speaker, show } = openComposer()
  await show(ChatState.Idle, message('assistant', 'New'))
  await show(ChatState.Idle, message('assistant', 'Old'))
  expect(speaker.requested).toEqual(['New'])
})
