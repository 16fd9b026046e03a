import { act, cleanup, renderHook } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { defaultSettings } from '../../../../bridge/settings'
import { type ChatMessage, ChatState } from '../../../core/chat/messages'
import { stubSpeaker } from '../testSpeaker'
import { useReadAloud } from './useReadAloud'

afterEach(() => {
  cleanup()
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

test('each reply is read once, when the agent rests, and a click ends it', async () => {
  const speaker = stubSpeaker()
  vi.stubGlobal('hostBridge', { getSetting: async () => undefined, kestroVoice: speaker })
  const settings = { ...defaultSettings.kestroVoice, ttsAutoSpeak: true }
  const { result, rerender } = renderHook(
    ({ messages, chatState }) => useReadAloud(settings, messages, chatState),
    {
      initialProps: { messages: [message('user', 'Question')], chatState: ChatState.Streaming },
      wrapper: ({ children }) => <IntlProvider locale="en">{children}</IntlProvider>,
    },
  )
  const show = (chatState: ChatState, ...messages: ChatMessage[]) =>
    act(async () => rerender({ messages, chatState }))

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
