import { act, cleanup, renderHook } from '@testing-library/react'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { ChatState } from '../../../core/chat/messages'
import { toSessionRecord } from '../../../core/session/sessionRecord'
import { useAutoSubmitInitialMessage } from './useAutoSubmitInitialMessage'

afterEach(cleanup)

const session = { ...toSessionRecord({ sessionId: 'fork', cwd: '/' }, {}), message_count: 2 }
const initialMessage = { msg: 'And now?', images: [] }

test('a fork sends its message once, and its route forgets it', () => {
  const handleSubmit = vi.fn().mockReturnValueOnce(false).mockReturnValue(true)
  const entry = {
    pathname: '/pair',
    search: '?resumeSessionId=fork&shouldStartAgent=true',
    state: { initialMessage, disableAnimation: true },
  }
  const { result, rerender } = renderHook(
    (props: { hasMessages: boolean; chatState: ChatState }) => {
      useAutoSubmitInitialMessage({
        sessionId: 'fork',
        session,
        initialMessage,
        handleSubmit,
        ...props,
      })
      return useLocation()
    },
    {
      initialProps: { hasMessages: false, chatState: ChatState.LoadingConversation },
      wrapper: ({ children }) => <MemoryRouter initialEntries={[entry]}>{children}</MemoryRouter>,
    },
  )
  const show = (hasMessages: boolean, chatState: ChatState) =>
    act(() => rerender({ hasMessages, chatState }))
  show(false, ChatState.Idle)
  expect(handleSubmit).not.toHaveBeenCalled()

  // Refused at first, it waits for the next chance.
  show(true, ChatState.Idle)
  expect(result.current.search).toContain('shouldStartAgent')
  show(true, ChatState.Streaming)
  show(true, ChatState.Idle)
  show(true, ChatState.Streaming)
  show(true, ChatState.Idle)
  expect(handleSubmit.mock.calls).toEqual([[initialMessage], [initialMessage]])
  expect(result.current).toMatchObject({
    search: '?resumeSessionId=fork',
    state: { disableAnimation: true },
  })
  expect(result.current.state).not.toHaveProperty('initialMessage')
})
