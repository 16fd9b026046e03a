import { act, cleanup, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { windowBackend } from '../../core/acp/windowBackend'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { createUserMessage, joinMessageText } from '../../core/chat/messages'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { useChat } from './useChat'
import { useConversationActions } from './useConversationActions'

type Listener = (reconnecting: boolean) => void | Promise<void>
const connection = vi.hoisted(() => ({ listeners: new Set<Listener>(), reconnecting: false }))
vi.mock('../../core/acp/connection', () => ({
  isAcpReconnecting: () => connection.reconnecting,
  subscribeAcpReconnecting(listener: Listener) {
    connection.listeners.add(listener)
    return () => connection.listeners.delete(listener)
  },
}))
function setReconnecting(reconnecting: boolean) {
  connection.reconnecting = reconnecting
  return act(() => Promise.all([...connection.listeners].map((listener) => listener(reconnecting))))
}

const image = { data: 'AAAA', mimeType: 'image/png' }
const submitted = () => vi.mocked(sessionApi.submitMessage).mock.calls.map(([, message]) => message)
const texts = () => chatStoreReader.getSnapshot('s1')?.messages.map(joinMessageText)

function Wrapper({ children }: { children: ReactNode }) {
  return (
    <IntlProvider locale="en">
      <MemoryRouter>{children}</MemoryRouter>
    </IntlProvider>
  )
}
const openChat = () => renderHook(() => useChat('s1', true), { wrapper: Wrapper }).result

beforeEach(() => {
  chatStore.finishSessionLoad('s1', toSessionRecord({ sessionId: 's1', cwd: '/' }, {}))
  chatStore.setMessages('s1', [])
  vi.spyOn(sessionApi, 'loadSession').mockResolvedValue()
  vi.spyOn(sessionApi, 'submitMessage').mockImplementation(async (sessionId) => {
    chatStore.startPromptAttempt(sessionId, crypto.randomUUID())
    return true
  })
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  chatStore.clearActivePromptAttempt('s1')
})

test.each([
  { reached: false, why: 'never arrived', sent: 2 },
  { reached: true, why: 'arrived after all', sent: 1 },
])('a message that a lost connection cut off $why', async ({ reached, sent }) => {
  const earlier = createUserMessage('Look', [image])
  chatStore.setMessages('s1', [earlier])
  const chat = openChat()
  act(() => void chat.current.handleSubmit({ msg: 'Look', images: [image] }))
  vi.spyOn(sessionApi, 'restoreSession').mockImplementation(async () => {
    const arrived = reached ? [createUserMessage('Look', [image])] : []
    chatStore.setMessages('s1', [earlier, ...arrived])
  })
  await setReconnecting(true)
  expect(chat.current.chatState).toBe('idle')
  await setReconnecting(false)

  expect(texts()).toEqual(['Look', 'Look'])
  expect(submitted()).toHaveLength(sent)
  expect(submitted().at(-1)?.content).toEqual([
    { type: 'text', text: 'Look' },
    { type: 'image', ...image },
  ])
})

test('a message that can not go out now is refused at once, and changes nothing', async () => {
  const { handleSubmit } = openChat().current
  const send = (msg: string) => {
    let isTaken: boolean | undefined
    act(() => {
      isTaken = handleSubmit({ msg, images: [] })
    })
    return isTaken
  }
  await setReconnecting(true)
  expect(send('Hello')).toBe(false)
  vi.spyOn(sessionApi, 'restoreSession').mockResolvedValue()
  await setReconnecting(false)
  expect(send('')).toBe(false)
  expect(send('Hello')).toBe(true)
  expect(send('And')).toBe(false)
  expect(texts()).toEqual(['Hello'])
})

test('an empty message runs the last one again, but never what the agent has said', () => {
  const { handleSubmit } = openChat().current
  const question = createUserMessage('Why?', [])
  act(() => void chatStore.setMessages('s1', [question]))
  act(() => void handleSubmit({ msg: ' ', images: [] }))
  expect(submitted()).toEqual([question])
  expect(texts()).toEqual(['Why?'])

  chatStore.clearActivePromptAttempt('s1')
  act(() => void chatStore.setMessages('s1', [question, { ...question, role: 'assistant' }]))
  expect(handleSubmit({ msg: '', images: [] })).toBe(false)
  expect(submitted()).toHaveLength(1)
})

test('the conversation is empty as soon as it is cleared', () => {
  chatStore.setMessages('s1', [createUserMessage('Why?', [])])
  const chat = openChat()
  act(() => void chat.current.handleSubmit({ msg: ' /clear ', images: [] }))
  expect(texts()).toEqual([])
  expect(submitted().map(joinMessageText)).toEqual(['/clear'])
})

test('a name that the user gives elsewhere in the window is taken over', () => {
  const chat = openChat()
  const rename = (sessionId: string, newName: string, userInitiated: boolean) =>
    act(() => dispatchAppEvent(AppEvents.SESSION_RENAMED, { sessionId, newName, userInitiated }))
  rename('s2', 'Another', true)
  rename('s1', 'Mine', true)
  expect(chat.current.session).toMatchObject({ name: 'Mine', user_set_name: true })
})

test('a message that is sent again keeps its images, and the last one its place', () => {
  const first = createUserMessage('First', [image])
  const last = createUserMessage('Last', [image])
  chatStore.setMessages('s1', [first, last])
  const { current: chat } = openChat()
  const { result } = renderHook(() => useConversationActions('s1', chat))
  const resend = ({ id = '' }, text: string) => {
    act(() => result.current.onResend({ id, text, images: [image] }))
    chatStore.clearActivePromptAttempt('s1')
  }
  resend(last, 'Last')
  expect(texts()).toEqual(['First', 'Last'])
  resend(first, 'First')
  expect(texts()).toEqual(['First', 'Last', 'First'])
  expect(submitted().map(({ content }) => content)).toEqual([last.content, first.content])
})

test('a conversation that can not be loaded again is in the way only while there is hope', () => {
  chatStore.setMessages('s1', [createUserMessage('Why?', [])])
  chatStore.failSessionLoad('s1', 'ACP connection closed')
  const chat = openChat()
  expect(chat.current.sessionLoadError).toBe('ACP connection closed')
  act(() => windowBackend.set({ hasStopped: true }))
  expect(chat.current.sessionLoadError).toBeUndefined()
  act(() => void chatStore.setMessages('s1', []))
  expect(chat.current.sessionLoadError).toBe('ACP connection closed')
  windowBackend.set({ hasStopped: false })
})
