/*
 * Runs the hook inside a real `HashRouter`, since sending also has to remove the message and the
 * start flag from the route. The tests write the browser history by hand before rendering, so the
 * router starts from that entry.
 */
import { act, cleanup, renderHook } from '@testing-library/react'
import { HashRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { ChatState } from '../../../core/chat/messages'
import { toSessionRecord } from '../../../core/session/sessionRecord'
import { useAutoSubmitInitialMessage } from './useAutoSubmitInitialMessage'

afterEach(cleanup)

/**
 * With a count of 2 this isn't a new session, so its message waits until `hasMessages` is true.
 */
const session = { ...toSessionRecord({ sessionId: 'fork', cwd: '/' }, {}), message_count: 2 }
const initialMessage = { msg: 'And now?', images: [] }

test('a fork sends its message once, and its route forgets it', () => {
  // Refuses the first submission and takes those after it.
  const handleSubmit = vi.fn().mockReturnValueOnce(false).mockReturnValue(true)
  // React Router keeps the location state under `usr`, beside its own `key` and `idx`.
  const state = { usr: { initialMessage, disableAnimation: true }, key: 'fork', idx: 0 }
  window.history.replaceState(state, '', '#/pair?resumeSessionId=fork&shouldStartAgent=true')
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
      wrapper: HashRouter,
    },
  )
  const show = (hasMessages: boolean, chatState: ChatState) =>
    act(() => rerender({ hasMessages, chatState }))
  // Idle, but the two messages of the history haven't arrived yet.
  show(false, ChatState.Idle)
  expect(handleSubmit).not.toHaveBeenCalled()

  // Refused at first, it waits for the next chance.
  show(true, ChatState.Idle)
  // A refused message leaves the route as it was, so the wish to start the agent survives until
  // the next attempt.
  expect(result.current.search).toContain('shouldStartAgent')
  // The effect runs again only when a dependency changes, so the chat has to leave the idle state
  // and return to it.
  show(true, ChatState.Streaming)
  show(true, ChatState.Idle)
  // One more round through idle, in which nothing may be sent: the two expected calls are the
  // refusal and the success.
  show(true, ChatState.Streaming)
  show(true, ChatState.Idle)
  expect(handleSubmit.mock.calls).toEqual([[initialMessage], [initialMessage]])
  expect(result.current).toMatchObject({
    search: '?resumeSessionId=fork',
    state: { disableAnimation: true },
  })
  expect(result.current.state).not.toHaveProperty('initialMessage')
})

test('a message that goes out while its user leaves does not bring the chat back', () => {
  const state = { usr: { initialMessage }, key: 'fork', idx: 0 }
  window.history.replaceState(state, '', '#/pair?resumeSessionId=fork&shouldStartAgent=true')
  // The history is ahead of what the window shows.
  const handleSubmit = () => {
    // `pushState` fires no event, so the router still believes it is on the chat's route when the
    // hook goes on to forget the message.
    window.history.pushState({ usr: null, key: 'settings', idx: 1 }, '', '#/settings')
    return true
  }
  const options = { sessionId: 'fork', session, hasMessages: true, initialMessage, handleSubmit }
  renderHook(() => useAutoSubmitInitialMessage({ ...options, chatState: ChatState.Idle }), {
    wrapper: HashRouter,
  })
  // Forgetting mustn't navigate by the router's outdated location, which would replace the
  // settings with the chat.
  expect(window.location.hash).toBe('#/settings')
})
