import { act, cleanup, render, screen } from '@testing-library/react'
import { createPortal } from 'react-dom'
import { IntlProvider } from 'react-intl'
import { MemoryRouter, useLocation, useNavigate } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent, onAppEvent } from '../../core/chat/events'
import { type ChatMessage, getPlainText } from '../../core/chat/messages'
import { chatStore } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { stubBridge } from '../../core/testBackend'
import { getDraft, setDraft } from '../composer/drafts'
import { ChatSessions } from './ChatSessions'

const drawn = vi.hoisted(() => ({ texts: [] as string[] }))
vi.mock('../messages/assistant/AssistantMessage', () => ({
  AssistantMessage({ message }: { message: ChatMessage }) {
    drawn.texts.push(getPlainText(message))
    return <p>{getPlainText(message)}</p>
  },
}))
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
const open = (path: string, sessions: string[]) =>
  render(
    <IntlProvider locale="en">
      <MemoryRouter initialEntries={[path]}>
        <Window sessions={sessions} />
      </MemoryRouter>
    </IntlProvider>,
  )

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
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('a chat that is not on screen is not drawn while it streams, and complete on return', () => {
  open('/pair?resumeSessionId=b', ['a', 'b'])
  say('a', 'One ')
  say('a', 'two')
  expect(drawn.texts).toEqual([])
  say('b', 'Here')
  expect(drawn.texts).toEqual(['Here'])

  show('a')
  expect(screen.getByText('One two').closest('[hidden]')).toBeNull()
})

test('what a chat shows on top of the window goes when another one comes', () => {
  open('/pair?resumeSessionId=a', ['a', 'b'])
  show('b')
  expect(document.body.textContent).toContain('Actions for Chat b')
  expect(document.body.textContent).not.toContain('Actions for Chat a')
})

test('a chat that the window has not opened yet shows all the same', () => {
  say('b', 'Hello')
  const { container } = open('/', [])
  expect(container.textContent).toBe('')
  show('b')
  screen.getByText('Hello')
})

test('a chat that goes on as another one opens once, with what was being written', () => {
  const onCreated = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_CREATED, onCreated)
  open('/pair?resumeSessionId=a', ['a', 'b'])
  setDraft('a', 'Half a sen')
  const fork = { newSessionId: 'c', replacedSessionId: 'a' }
  act(() => dispatchAppEvent(AppEvents.SESSION_FORKED, fork))
  stop()
  expect(onCreated).toHaveBeenCalledOnce()
  expect(location.search).toBe('?resumeSessionId=c')
  expect(getDraft('c')).toBe('Half a sen')
})
