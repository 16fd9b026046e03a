import { act, cleanup, render, screen } from '@testing-library/react'
import { createPortal } from 'react-dom'
import { IntlProvider } from 'react-intl'
import { MemoryRouter, useLocation, useNavigate } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent, onAppEvent } from '../../core/appEvents'
import { type ChatMessage, getPlainText } from '../../core/chat/chatMessage'
import { chatStore } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { stubBridge } from '../../core/testBackend'
import { resetConnection, setReconnecting } from '../background/testConnection'
import { getDraft, setDraft } from '../composer/drafts'
import { ChatSessions } from './ChatSessions'

const drawn = vi.hoisted(() => ({ texts: [] as string[] }))
vi.mock('../messages/assistant/AssistantMessage', () => ({
  AssistantMessage({ message, isTurnRunning }: { message: ChatMessage; isTurnRunning: boolean }) {
    drawn.texts.push(getPlainText(message))
    return <p>{isTurnRunning ? 'A tool at work' : getPlainText(message)}</p>
  },
}))
vi.mock('../../core/acp/connection', () => import('../background/testConnection'))
vi.mock('../composer/ChatInput', () => ({ ChatInput: () => null }))
vi.mock('../header/SessionActionsHeader', () => ({
  SessionActionsHeader: ({ session }: { session?: { name: string } }) =>
    createPortal(`Actions for ${session?.name}`, document.body),
}))
vi.mock('../background/jobs/BackgroundJobBar', () => ({ BackgroundJobBar: () => null }))

let location: ReturnType<typeof useLocation>
let navigate: ReturnType<typeof useNavigate>
function Window({ sessions }: { sessions: string[] }) {
  location = useLocation()
  navigate = useNavigate()
  const activeSessions = sessions.map((sessionId) => ({ sessionId }))
  return <ChatSessions activeSessions={activeSessions} />
}
const draw = (path: string, sessions: string[]) => (
  <IntlProvider locale="en">
    <MemoryRouter initialEntries={[path]}>
      <Window sessions={sessions} />
    </MemoryRouter>
  </IntlProvider>
)
const open = (path: string, sessions: string[]) => render(draw(path, sessions))

const say = (sessionId: string, text: string) =>
  act(() => {
    const content = { type: 'text' as const, text }
    const update = { sessionUpdate: 'agent_message_chunk' as const, messageId: 'm', content }
    chatStore.applyAcpSessionNotification({ sessionId, update })
  })
const show = (sessionId: string) => act(() => void navigate(`/pair?resumeSessionId=${sessionId}`))

beforeEach(() => {
  const onSettingsChanged = () => () => {}
  Object.assign(stubBridge(), { platform: 'linux', on() {}, off() {}, onSettingsChanged })
  vi.spyOn(sessionApi, 'loadSession').mockResolvedValue()
  for (const id of ['a', 'b']) {
    const info = { sessionId: id, cwd: '/', title: `Chat ${id}` }
    chatStore.finishSessionLoad(id, toSessionRecord(info, {}))
    chatStore.setMessages(id, [])
  }
  drawn.texts = []
  resetConnection()
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('a hidden chat isn’t rendered while it streams, and is complete when shown again', () => {
  open('/pair?resumeSessionId=b', ['a', 'b'])
  say('a', 'One ')
  say('a', 'two')
  expect(drawn.texts).toEqual([])
  say('b', 'Here')
  expect(drawn.texts).toEqual(['Here'])

  show('a')
  expect(screen.getByText('One two').closest('[hidden]')).toBeNull()
})

test('a tool whose connection is lost only counts as cancelled once the chat is loaded without its turn', async () => {
  vi.useFakeTimers()
  vi.spyOn(sessionApi, 'restoreSession').mockResolvedValue()
  const callTool = () => {
    const update = { sessionUpdate: 'tool_call' as const, toolCallId: 'c', title: 'make' }
    chatStore.applyAcpSessionNotification({ sessionId: 'a', update })
  }
  open('/pair?resumeSessionId=a', ['a'])
  act(() => void chatStore.startPromptAttempt('a', 'turn'))
  act(callTool)
  const isAtWork = () => screen.queryByText('A tool at work') !== null
  expect(isAtWork()).toBe(true)

  await act(() => setReconnecting(true))
  expect(isAtWork()).toBe(true)
  act(() => void chatStore.startSessionLoad('a'))
  await act(() => setReconnecting(false))
  expect(isAtWork()).toBe(true)
  act(callTool)
  act(
    () => void chatStore.finishSessionLoad('a', toSessionRecord({ sessionId: 'a', cwd: '/' }, {})),
  )
  expect(isAtWork()).toBe(false)
  vi.useRealTimers()
})

test('a chat’s dialogs close when another chat is shown', () => {
  open('/pair?resumeSessionId=a', ['a', 'b'])
  show('b')
  expect(document.body.textContent).toContain('Actions for Chat b')
  expect(document.body.textContent).not.toContain('Actions for Chat a')
})

test('a chat that isn’t in the list of open chats is shown too', () => {
  say('b', 'Hello')
  const { container } = open('/', [])
  expect(container.textContent).toBe('')
  show('b')
  screen.getByText('Hello')
})

test('a chat that becomes the newest isn’t moved in the document, which would reload its apps', async () => {
  const { container, rerender } = open('/pair?resumeSessionId=a', ['a', 'b'])
  const moves = new MutationObserver(() => {})
  moves.observe(container.firstElementChild ?? container, { childList: true })
  rerender(draw('/pair?resumeSessionId=a', ['b', 'a']))
  expect(moves.takeRecords()).toEqual([])
})

test('a forked chat opens once and takes over the draft', () => {
  const onCreated = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_CREATED, onCreated)
  open('/pair?resumeSessionId=a', ['a', 'b'])
  setDraft('a', 'Half a sen')
  const fork = { sessionId: 'a', newSessionId: 'c', isReplaced: true }
  act(() => dispatchAppEvent(AppEvents.SESSION_FORKED, fork))
  stop()
  expect(onCreated).toHaveBeenCalledOnce()
  expect(location.search).toBe('?resumeSessionId=c')
  expect(getDraft('c')).toBe('Half a sen')
})

test('a fork that is finished when the user has gone on to another chat opens in the background', () => {
  const opened = vi.fn()
  const stop = onAppEvent(AppEvents.ADD_ACTIVE_SESSION, opened)
  open('/pair?resumeSessionId=b', ['a', 'b'])
  const fork = { sessionId: 'a', newSessionId: 'c' }
  act(() => dispatchAppEvent(AppEvents.SESSION_FORKED, fork))
  stop()
  expect(location.search).toBe('?resumeSessionId=b')
  expect(opened.mock.calls).toEqual([[{ sessionId: 'c' }]])
})
