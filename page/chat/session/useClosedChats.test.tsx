import { cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ChatState, createUserMessage } from '../../core/chat/chatMessage'
import { chatStore, chatStoreGlobal, chatStoreReader } from '../../core/chat/store'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { jobs, resetConnection, setReconnecting } from '../background/testConnection'
import { useClosedChats } from './useClosedChats'

vi.mock('../../core/acp/connection', () => import('../background/testConnection'))

beforeEach(() => {
  vi.useFakeTimers()
  resetConnection()
  for (const sessionId of chatStoreGlobal.listSessionIds()) {
    void chatQueueStore.deleteQueue(sessionId)
    chatStore.deleteSnapshot(sessionId)
  }
  for (const sessionId of ['open', 'closed', 'done'])
    chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/' }, {}))
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('the turn of a closed chat is restored after a lost connection', async () => {
  const restore = vi.spyOn(sessionApi, 'restoreSession').mockResolvedValue()
  renderHook(() => useClosedChats(['open']))
  chatStore.startPromptAttempt('open', 'a')
  chatStore.startPromptAttempt('closed', 'b')

  await setReconnecting(true)
  expect(chatStoreReader.getSnapshot('closed')?.chatState).toBe(ChatState.Idle)
  chatStore.setSessionLoadError('closed', 'The backend is not there yet')
  await setReconnecting(false)
  chatStore.setSessionLoadError('closed', undefined)
  for (const isDown of [true, false, true, false]) await setReconnecting(isDown)
  expect(restore.mock.calls).toEqual([['closed'], ['closed']])
})

test('chats that were at work are loaded again after a reload of the page', async () => {
  const restore = vi.spyOn(sessionApi, 'restoreSession').mockResolvedValue()
  const page = renderHook(() => useClosedChats(['open']))
  chatStore.startPromptAttempt('closed', 'a')
  window.dispatchEvent(new Event('pagehide'))
  page.unmount()
  expect(restore).not.toHaveBeenCalled()
  chatStore.clearActivePromptAttempt('closed')
  chatStore.setSessionLoadError('closed', 'The backend is not there yet')
  renderHook(() => useClosedChats(['open']))
  expect(restore.mock.calls).toEqual([['closed']])
  for (const isDown of [true, false]) await setReconnecting(isDown)
  expect(restore.mock.calls).toEqual([['closed'], ['closed']])
  sessionStorage.clear()
})

test('a closed chat is released as soon as nothing needs it', async () => {
  const ids = ['done', 'stopped', 'working', 'unsent', 'queued', 'withJob']
  for (const sessionId of ids)
    chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/' }, {}))
  chatStore.startPromptAttempt('working', 'a')
  chatStore.setMessages('unsent', [createUserMessage('Nobody has read this', [])])
  // Stopped while a tool ran: its result has the role `user` too, but comes from the backend.
  const toolResult = { status: 'success' as const, value: { content: [], isError: true } }
  const result = { type: 'toolResponse' as const, id: 't', toolResult }
  chatStore.setMessages('stopped', [{ ...createUserMessage('', []), content: [result] }])
  const messages = [{ id: 'q', content: 'Later', timestamp: 0, images: [] }]
  chatQueueStore.update('queued', (queue) => ({ ...queue, messages }))
  const job = { id: 'j', command: 'make', logPath: '/log', pid: 1, startedAt: 1, claimed: false }
  jobs.push({ ...job, sessionId: 'withJob', state: 'running', outcomeUnknown: false })
  const known = () => ids.filter((sessionId) => chatStoreReader.getSnapshot(sessionId))

  const { rerender } = renderHook(useClosedChats, { initialProps: ids })
  rerender(['open'])
  await vi.waitFor(() => expect(known()).toEqual(['working', 'unsent', 'queued', 'withJob']))
  chatStore.finishPromptAttemptIfCurrent('working', 'a', 'end_turn')
  rerender(['open', 'queued'])
  await vi.waitFor(() => expect(known()).toEqual(['unsent', 'queued', 'withJob']))
})
