import { act, cleanup, renderHook, screen } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { windowBackend } from '../../core/acp/windowBackend'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { createUserMessage, joinMessageText } from '../../core/chat/chatMessage'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { stubBridge } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { prompts } from '../background/testConnection'
import { useChat } from './useChat'
import { useConversationActions } from './useConversationActions'

vi.mock('../../core/acp/connection', () => import('../background/testConnection'))

const image = { data: 'AAAA', mimeType: 'image/png' }
const texts = () => chatStoreReader.getSnapshot('s1')?.messages.map(joinMessageText)

function Wrapper({ children }: { children: ReactNode }) {
  return (
    <IntlProvider locale="en">
      <Toasts />
      <MemoryRouter>{children}</MemoryRouter>
    </IntlProvider>
  )
}
const openChat = () => renderHook(() => useChat('s1', true), { wrapper: Wrapper }).result
const openActions = () =>
  renderHook(() => useConversationActions('s1', useChat('s1', true)), { wrapper: Wrapper })

beforeEach(() => {
  chatStore.finishSessionLoad('s1', toSessionRecord({ sessionId: 's1', cwd: '/' }, {}))
  chatStore.setMessages('s1', [])
  stubBridge()
  vi.spyOn(sessionApi, 'loadSession').mockResolvedValue()
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  chatStore.clearActivePromptAttempt('s1')
})

test('the session’s name follows a change elsewhere in the window', () => {
  const chat = openChat()
  const rename = (sessionId: string, newName: string, userInitiated: boolean) =>
    act(() => dispatchAppEvent(AppEvents.SESSION_RENAMED, { sessionId, newName, userInitiated }))
  rename('s2', 'Another', true)
  rename('s1', 'Mine', true)
  expect(chat.current.session).toMatchObject({ name: 'Mine', user_set_name: true })
})

test('a resent message keeps its images, and the last message also its position', async () => {
  const first = createUserMessage('First', [image])
  const last = createUserMessage('Last', [image])
  chatStore.setMessages('s1', [first, last])
  const { result } = openActions()
  const resend = async ({ id = '' }, text: string) => {
    act(() => result.current.onResend({ id, text, images: [image] }))
    await vi.waitFor(() => expect(prompts().at(-1)).toContain(text))
    chatStore.clearActivePromptAttempt('s1')
  }
  await resend(last, 'Last')
  expect(texts()).toEqual(['First', 'Last'])
  await resend(first, 'First')
  expect(texts()).toEqual(['First', 'Last', 'First'])
  expect(prompts()).toEqual(['Last [image]', 'First [image]'])
})

test('regenerating a reply while the agent is working only shows a notice', async () => {
  const question = createUserMessage('Why?', [])
  chatStore.setMessages('s1', [question])
  const { result } = openActions()
  act(() => void chatStore.startPromptAttempt('s1', 'running'))
  await act(async () =>
    result.current.onRegenerate({ id: question.id ?? '', text: 'Why?', images: [] }),
  )
  await screen.findByText('qem is working on it…')
  expect(texts()).toEqual(['Why?'])
})

test('an earlier message is answered again only if the user agrees to delete later ones', async () => {
  const [first, last] = [createUserMessage('First', []), createUserMessage('Last', [])]
  chatStore.setMessages('s1', [first, last])
  const showMessageBox = vi.fn(async (_options: unknown) => ({ response: 0 }))
  vi.stubGlobal('hostBridge', { ...hostBridge, showMessageBox })
  const onMessageUpdate = vi.fn(() => true)
  const { result } = renderHook(
    () => useConversationActions('s1', { ...useChat('s1', true), onMessageUpdate }),
    { wrapper: Wrapper },
  )
  const regenerate = ({ id = '' }) =>
    act(async () => result.current.onRegenerate({ id, text: '', images: [] }))
  await regenerate(last)
  expect(onMessageUpdate).toHaveBeenCalledOnce()
  expect(showMessageBox).not.toHaveBeenCalled()

  await regenerate(first)
  const edit = result.current.onMessageUpdate(first.id ?? '', 'Changed', 'edit', [])
  expect(await edit).toBe('cancelled')
  expect(showMessageBox).toHaveBeenCalledTimes(2)
  expect(onMessageUpdate).toHaveBeenCalledOnce()
  showMessageBox.mockResolvedValue({ response: 1 })
  await regenerate(first)
  expect(onMessageUpdate).toHaveBeenLastCalledWith(first.id, '', 'edit', [])
})

test('a loading error hides the conversation unless the backend has stopped', () => {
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
