import { cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ChatState } from '../../core/chat/messages'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { sessionApi } from '../../core/session/sessionApi'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { resetConnection, setReconnecting } from '../background/testConnection'
import { useClosedChats } from './useClosedChats'

vi.mock('../../core/acp/connection', () => import('../background/testConnection'))

beforeEach(() => {
  vi.useFakeTimers()
  resetConnection()
  for (const sessionId of ['open', 'closed', 'done'])
    chatStore.finishSessionLoad(sessionId, toSessionRecord({ sessionId, cwd: '/' }, {}))
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('a turn whose chat was closed is looked up anew after a broken connection', async () => {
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
